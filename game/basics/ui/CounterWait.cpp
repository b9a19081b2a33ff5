#include "game/basics/ui/CounterWait.h"

#include "engine/base/RuntimeUtils.h"
#include "game/basics/core/BuildKind.h"
#include "game/basics/core/Player.h"
#include "game/basics/core/StackRemovable.h"
#include "game/basics/core/TextExtensions.h"
#include "game/basics/ui/Counters.h"
#include "platform/CrashReporter.h"

namespace {

constexpr int FramesCount = 120;  // that a number runs

/// The number of one currency.
class Counter {
 public:
  Counter(Player::Float& amount, Label& text) : amount_(amount), text_(text) {}

  /// Stands on what the player has.
  void Begin() {
    frames_ = -1;
    shown_ = amount_();
    Show(shown_);
  }

  /// True when the number has begun to run.
  bool Change(float value) {
    const float before = amount_();
    amount_.Set(before + value);
    if (frames_ >= 0) {
      step_ += value / FramesCount;
      return false;
    }
    step_ = value / FramesCount;
    frames_ = 0;
    Step();
    return true;
  }
  /// At once; what was still running up is in it.
  void Set(float value) {
    amount_.Set(value);
    shown_ = value;
    step_ = 0;
    Show(value);
  }
  /// One frame.
  void Advance() {
    if (frames_ < 0) return;
    frames_ < FramesCount ? Step() : Begin();
  }

 private:
  void Step() {
    ++frames_;
    shown_ += step_;
    Show(shown_);
  }
  void Show(float value) { text_.SetText(TextExtensions::KmbMaker(value)); }

  Player::Float& amount_;
  Label& text_;
  float shown_ = 0;
  float step_ = 0;
  int frames_ = -1;  // below 0 it stands
};

class CounterWaitImpl final : public CounterWait, public Initializable, public LateTickable {
 public:
  CounterWaitImpl(CountersReferenceHolder& counters, Player& properties)
      : properties_(properties),
        coins_(properties.MoneyAmount, *counters.coins->value),
        gems_(properties.DiamondAmount, *counters.gems->value),
        tickets_(properties.TicketsAmount, *counters.tickets->value) {}

  void Initialize() override {
    for (Counter* counter : {&coins_, &gems_, &tickets_}) counter->Begin();
  }

  void IncreaseMoney(float value) override {
    coins_.Change(value);
    OnCoinsValueChanged.Raise(value);
    OnBalanceChanged.Raise();
  }
  void IncreaseDiamonds(float value) override {
    gems_.Change(value);
    OnGemsValueChanged.Raise(value);
    OnBalanceChanged.Raise();
  }
  void IncreaseTickets(float value) override {
    if (tickets_.Change(value)) OnTicketValueChanged.Raise(value);
    OnBalanceChanged.Raise();
  }
  float Balance(Currency currency) const override {
    switch (currency) {
      case Currency::Coins:
        return properties_.MoneyAmount();
      case Currency::Gems:
        return properties_.DiamondAmount();
      case Currency::Tickets:
        return properties_.TicketsAmount();
      default:
        return 0;
    }
  }
  bool TrySpend(Currency currency, float value, const std::function<void()>& grant) override {
    if (value > Balance(currency)) return false;
    if (currency == Currency::Coins) coins_.Change(-value);
    if (currency == Currency::Gems) gems_.Change(-value);
    if (currency == Currency::Tickets) tickets_.Set(properties_.TicketsAmount() - value);  // too few to run down
    grant();
    if (currency == Currency::Tickets) OnTicketValueChanged.Raise(-value);
    OnBalanceChanged.Raise();
    return true;
  }

  void LateTick() override {
    for (Counter* counter : {&coins_, &gems_, &tickets_}) counter->Advance();
  }

 private:
  Player& properties_;
  Counter coins_, gems_, tickets_;
};

/// Who has one of the counters, and who had it before.
struct Lending {
  SceneObject& counter;
  std::string_view name;
  StackRemovable<SceneObject*> parents;
};

class CountersParentingControllerImpl final : public CountersParentingController {
 public:
  CountersParentingControllerImpl(CountersReferenceHolder& counters, CloudBuildManifest& manifest,
                                  CrashReporter& reporter)
      : home_(counters.Object()),
        manifest_(manifest),
        reporter_(reporter),
        diamonds_{counters.gems->Object(), "diamonds counter", {}},
        coins_{counters.coins->Object(), "coins counter", {}},
        tickets_{counters.tickets->Object(), "tickets counter", {}} {}

  void SetDefaultParentDiamondCounter(SceneObject& parent) override { GiveBack(diamonds_, parent); }
  void SetDefaultParentCoinCounter(SceneObject& parent) override { GiveBack(coins_, parent); }
  void SetDefaultParentTicketCounter(SceneObject& parent) override { GiveBack(tickets_, parent); }
  void SetParentTicketCounter(SceneObject& parent) override { Lend(tickets_, parent); }
  void SetParentDiamondCounter(SceneObject& parent) override { Lend(diamonds_, parent); }
  void SetParentCoinCounter(SceneObject& parent) override { Lend(coins_, parent); }

 private:
  void Lend(Lending& lending, SceneObject& parent) {
    SceneObject* now = lending.counter.Parent();
    if (now == &parent || lending.parents.Contains(&parent)) {
      const std::string message = fmt::format("Tried to push {} to {}", lending.name, parent.Name());
      if (!manifest_.IsDistributionBuild()) RuntimeUtils::LogAndCrash(message);
      reporter_.Report(message);
    }
    if (now != &home_) lending.parents.Push(now);
    lending.counter.SetParent(&parent, SceneObject::Keep::LocalPose);
  }
  void GiveBack(Lending& lending, SceneObject& parent) {
    if (lending.counter.Parent() != &parent) return lending.parents.Remove(&parent);
    lending.counter.SetParent(lending.parents.Pop().value_or(&home_), SceneObject::Keep::LocalPose);
  }

  SceneObject& home_;
  CloudBuildManifest& manifest_;
  CrashReporter& reporter_;
  Lending diamonds_, coins_, tickets_;
};

}  // namespace

void BindCounterWait(Container& container) {
  container.Single<CounterWaitImpl>().As<CounterWait>();
}
void BindCountersParentingController(Container& container) {
  container.Single<CountersParentingControllerImpl>().As<CountersParentingController>();
}
