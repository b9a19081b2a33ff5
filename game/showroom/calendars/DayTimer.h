#pragma once
#include "engine/base/Clock.h"
#include "engine/base/Event.h"
#include "engine/compose/Lifecycle.h"
#include "game/basics/core/TextExtensions.h"

namespace Kit {

/// Tells as the player's calendar goes on to another day.
class DayTimer final : public Tickable {
 public:
  explicit DayTimer(Clock& clock) : clock_(clock), today_(clock.Now().Date()) {}

  Event<> NewDay;

  /// Of today: 05:03:09, and 00:00:00 in its last second.
  std::string TimeLeft() const {
    const DateTime now = clock_.Now();
    return TextExtensions::ToBeautifulTimeLeft(86'399 - static_cast<std::int64_t>(now.SecondsSince(now.Date())));
  }
  /// This moment, as saved data keeps it.
  std::int64_t Stamp() const { return clock_.Now().ToBinary(clock_.UtcOffsetTicks()); }
  /// Whether a later day has begun since.
  bool IsOver(std::int64_t stamp) const {
    return DateTime::FromBinary(stamp, clock_.UtcOffsetTicks()).Date() < clock_.Now().Date();
  }

  void Tick() override {
    if (clock_.Now().Date() <= today_) return;
    today_ = clock_.Now().Date();
    NewDay.Raise();
  }

 private:
  Clock& clock_;
  DateTime today_;
};

}  // namespace Kit
