#include "engine/base/Event.h"

#include <gtest/gtest.h>

#include <string>

TEST(Event, CallsInOrderAndWithWhatEachTakes) {
  Event<int> event;
  Subscriptions subscriptions;
  std::string calls;
  subscriptions.On(event, [&](int value) { calls += std::to_string(value); });
  subscriptions.On(event, [&] { calls += "!"; });
  event.Raise(7);
  EXPECT_EQ(calls, "7!");
}

TEST(Event, WhoLeavesDuringARaiseIsNotCalledAndWhoJoinsIsCalledNextTime) {
  Event<> event;
  Subscriptions first, second, third;
  std::string calls;
  first.On(event, [&] {
    calls += "a";
    first.Clear();
    second.Clear();
    if (calls.size() == 1) third.On(event, [&] { calls += "c"; });
  });
  second.On(event, [&] { calls += "b"; });
  event.Raise();
  EXPECT_EQ(calls, "a");
  event.Raise();
  EXPECT_EQ(calls, "ac");
}

TEST(Event, MayEndWhileItIsRaisedAndBeforeItsSubscribers) {
  Subscriptions subscriptions;
  auto event = std::make_unique<Event<>>();
  int calls = 0;
  subscriptions.On(*event, [&] {
    event.reset();
    ++calls;
  });
  subscriptions.On(*event, [&] { ++calls; });
  event->Raise();
  EXPECT_EQ(calls, 2);
  subscriptions.Clear();
}

TEST(Event, SubscriberMayBeAttachedTwiceAndLeavesWhole) {
  Event<> event;
  Subscriptions subscriptions;
  int calls = 0;
  for (int i = 0; i < 2; ++i) subscriptions.On(event, [&] { ++calls; });
  event.Raise();
  EXPECT_EQ(calls, 2);
  subscriptions.Off(event);
  event.Raise();
  EXPECT_EQ(calls, 2);
  EXPECT_FALSE(event.HasSubscribers());
}

TEST(Event, AHandlerMayOwnOtherSubscribers) {
  Event<> event;
  auto owned = std::make_shared<Subscriptions>();
  owned->On(event, [] {});
  Subscriptions owner;
  owner.On(event, [kept = std::move(owned)] {});
  owner.Clear();
  EXPECT_FALSE(event.HasSubscribers());
}
