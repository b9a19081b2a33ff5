#include "game/level/boosters/BoostersController.h"

#include "engine/base/Clock.h"
#include "engine/base/EnumNames.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/basics/services/RemoteConfig.h"
#include "game/basics/ui/ScreensOrchestrator.h"
#include "game/level/boosters/BoosterContinueScreen.h"
#include "game/level/boosters/BoostersList.h"
#include "game/level/boosters/BoostersTimeInfo.h"
#include "game/level/decoration/DecorationStarter.h"
#include "game/level/island/IslandState.h"

namespace {

/// As analytics know it.
constexpr std::string_view NameOf(BoosterPayment payment) {
  constexpr std::string_view names[] = {"free", "ticket", "rewarded", "reward", "daily_bonus"};
  return names[static_cast<std::size_t>(payment)];
}

/// Boosters that do what others do.
constexpr std::pair<BoosterType, BoosterType> Included[] = {
    {BoosterType::MaxUpgrade, BoosterType::MaxBlade},  {BoosterType::MaxUpgrade, BoosterType::MaxSpeed},
    {BoosterType::AllBoosters, BoosterType::Drone},    {BoosterType::AllBoosters, BoosterType::Magnet},
    {BoosterType::AllBoosters, BoosterType::MaxBlade}, {BoosterType::AllBoosters, BoosterType::InfiniteCapacity},
    {BoosterType::AllBoosters, BoosterType::Sell},
};

template <class Check>
bool AnyGives(BoosterType effect, const Check& check) {
  return check(effect) || std::any_of(std::begin(Included), std::end(Included),
                                      [&](const auto& pair) { return pair.second == effect && check(pair.first); });
}

class BoostersControllerImpl final : public BoostersController, public Initializable, public Tickable {
 public:
  BoostersControllerImpl(Clock& clock, BoostersListController& list, BoosterContinueScreenController& continueScreen,
                         BoostersTimeInfo& saved, ScreensProxy& screens, IslandState& island, RemoteConfig& config,
                         PelloramAnalytics& analytics, Lazy<DecorationStarter> decoration)
      : clock_(clock),
        list_(list),
        continueScreen_(continueScreen),
        saved_(saved),
        screens_(screens),
        island_(island),
        config_(config),
        analytics_(analytics),
        decoration_(decoration) {}

  void Initialize() override {
    subscriptions_.On(list_.OnBoosterEnded, [this](Booster& booster) { OfferContinuation(booster); });
    subscriptions_.On(continueScreen_.OnContinueClicked, this, &BoostersControllerImpl::Continue);
    subscriptions_.On(continueScreen_.OnCloseClicked, [this](Booster& booster) { End(booster); });
    subscriptions_.On(island_.OnEnterIsland, [this] { SetTicks(false); });
    subscriptions_.On(screens_.OnScreenShowEvent, [this] { SetTicks(false); });
    subscriptions_.On(decoration_->OnStartedDecoration, [this] { SetTicks(false); });
    subscriptions_.On(island_.OnExitIsland, [this] { TryResume(); });
    subscriptions_.On(screens_.OnAllScreenHidden, [this] { TryResume(); });
    const std::vector<BoosterTimeData> records = saved_.BoosterTimeInfos();
    for (const BoosterTimeData& record : records) {
      Booster& booster = Create(record.BoosterType, StartSeconds(BoosterPayment::Reward));
      booster.SetTime(record.Seconds);
      list_.AddTimeBooster(booster);
    }
    TryResume();
  }

  void Tick() override {
    if (!ticks_) return;
    const std::vector<Booster*> ticking = ticking_;
    for (Booster* booster : ticking) booster->Tick(clock_.DeltaTime());
  }

  const List& TimeBoosters() const override { return timed_; }
  const List& IAPBoosters() const override { return owned_; }

  void AddTimeBooster(BoosterType type, BoosterPayment payment) override {
    const float seconds = StartSeconds(payment);
    const auto known = timed_.find(type);
    if (known == timed_.end()) return Started(AddNew(type, seconds), payment, GameEvents::TimeBoosterStarted);
    Booster& booster = *known->second;
    booster.IsActive() ? booster.AddSecondsAfterContinue() : Restart(booster, seconds);
    ExtendedTimeBoosterEvent.Raise(booster);
    Started(booster, payment, GameEvents::TimeBoosterExtended);
  }
  void AddTimeBooster(BoosterType type, BoosterPayment payment, int seconds) override {
    if (type == BoosterType::MaxUpgrade) return AddTimeBooster(type, payment);
    const auto time = static_cast<float>(seconds);
    const auto known = timed_.find(type);
    if (known == timed_.end()) {
      Booster& booster = AddNew(type, StartSeconds(payment));
      booster.SetTime(time);
      return Started(booster, payment, GameEvents::TimeBoosterStarted);
    }
    Booster& booster = *known->second;
    booster.IsActive() ? booster.AddTime(time) : Restart(booster, time);
    Started(booster, payment, GameEvents::TimeBoosterExtended);
  }

  void StartIAPBooster(BoosterType type) override {
    if (owned_.contains(type)) return;
    Booster& booster = *owned_.emplace(type, std::make_unique<Booster>(type)).first->second;
    if (const auto timed = timed_.find(type); timed != timed_.end() && timed->second->IsActive()) {
      list_.RemoveTimeBooster(*timed->second);
      timed->second->Deactivate();
    }
    Relay(booster);
    booster.StartBooster();
    AddedIAPBoosterEvent.Raise(booster);
    StartedBoosterEvent.Raise(booster);
  }

  bool CheckActiveBooster(BoosterType type) const override {
    const auto timed = timed_.find(type);
    return owned_.contains(type) || (timed != timed_.end() && timed->second->IsActive());
  }
  bool CheckIAPActiveBooster(BoosterType type) const override { return owned_.contains(type); }
  bool CheckActiveEffect(BoosterType effect) const override {
    return AnyGives(effect, [this](BoosterType type) { return CheckActiveBooster(type); });
  }
  bool CheckOwnedEffect(BoosterType effect) const override {
    return AnyGives(effect, [this](BoosterType type) { return CheckIAPActiveBooster(type); });
  }

 private:
  float StartSeconds(BoosterPayment payment) const {
    return static_cast<float>(payment == BoosterPayment::Free ? config_.BoosterFreeSecondsAmount()
                                                              : config_.BoosterStartSecondsAmount());
  }

  Booster& Create(BoosterType type, float seconds) {
    const auto more = static_cast<float>(config_.BoosterContinueSecondsAmount());
    Booster& booster = *timed_.emplace(type, std::make_unique<Booster>(type, seconds, more)).first->second;
    Subscribe(booster);
    booster.StartBooster();
    AddedTimeBoosterEvent.Raise(booster);
    return booster;
  }
  Booster& AddNew(BoosterType type, float seconds) {
    Booster& booster = Create(type, seconds);
    list_.AddTimeBooster(booster);
    return booster;
  }
  void Restart(Booster& booster, float seconds) {
    booster.SetTime(seconds);
    Subscribe(booster);
    booster.StartBooster();
    list_.AddTimeBooster(booster);
  }
  void Started(Booster& booster, BoosterPayment payment, const GameEvent<2>& event) {
    saved_.Save();
    Report(booster, NameOf(payment), event);
    StartedBoosterEvent.Raise(booster);
  }
  void Report(const Booster& booster, std::string_view payment, const GameEvent<2>& event) {
    analytics_.Log(event, booster.CurrentType(), payment);
  }

  void Relay(Booster& booster) {
    subscriptions_.On(booster.StartBoosterEvent, [this](Booster& one) { ActivateBoosterEvent.Raise(one); });
    subscriptions_.On(booster.EndBoosterEvent, [this](Booster& one) { DeactivateBoosterEvent.Raise(one); });
  }
  void Subscribe(Booster& booster) {
    ticking_.push_back(&booster);
    Relay(booster);
    saved_.Begin(booster.CurrentType(), booster.CurrentTimeLeft());
    subscriptions_.On(booster.OnSecondsChanged,
                      [this, &booster](float seconds) { saved_.ChangeSeconds(booster.CurrentType(), seconds); });
    subscriptions_.On(booster.EndBoosterEvent, [this](Booster& one) {
      std::erase(ticking_, &one);
      saved_.Remove(one.CurrentType());
    });
  }

  void SetTicks(bool ticks) {
    ticks_ = ticks;
    list_.SetIsTick(ticks);
    list_.SetIsSeen(ticks || isOffering_);  // what stands still needs no room; an ended one does, while more is offered
  }
  /// On the emptied level, while its place is built, they would be of no use.
  void TryResume() {
    SetTicks(!isOffering_ && !screens_.IsScreenShown() && !island_.OnIsland() && !decoration_->DecorationStarted());
  }

  void OfferContinuation(Booster& booster) {
    if (std::exchange(isOffering_, true)) return;
    continueScreen_.Show(booster);
    SetTicks(false);
  }
  void Continue(Booster& booster, std::string_view payment) {
    booster.AddSecondsAfterContinue();
    saved_.Save();
    isOffering_ = false;
    TryResume();
    ExtendedTimeBoosterEvent.Raise(booster);
    Report(booster, payment, GameEvents::TimeBoosterExtended);
  }
  void End(Booster& booster) {
    if (booster.CurrentTimeLeft() <= 0) {  // else somebody has paid for more while the offer stood
      list_.RemoveTimeBooster(booster);
      booster.Deactivate();
    }
    isOffering_ = false;
    TryResume();
  }

  Clock& clock_;
  BoostersListController& list_;
  BoosterContinueScreenController& continueScreen_;
  BoostersTimeInfo& saved_;
  ScreensProxy& screens_;
  IslandState& island_;
  RemoteConfig& config_;
  PelloramAnalytics& analytics_;
  Lazy<DecorationStarter> decoration_;
  List timed_, owned_;
  std::vector<Booster*> ticking_;  // in the order of their starts
  bool ticks_ = true;
  bool isOffering_ = false;  // a continuation
  Subscriptions subscriptions_;
};

}  // namespace

void BindBoostersController(Container& container) {
  container.Single<BoostersControllerImpl>().As<BoostersController, ActiveBoosters>();
}
