#include "game/level/hints/Hints.h"

#include "engine/scene/ObjectTweens.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/basics/localization/Texts.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/basics/sounds/AudioHandler.h"
#include "game/level/fuel/FuelTank.h"
#include "game/level/ground/UpgradeController.h"
#include "game/level/island/IslandState.h"

namespace {

constexpr float ShowSeconds = 0.25f, HideSeconds = 0.1f;
constexpr double ShortestShow = 0.5;  // seconds, before the first look whether cuts go on
constexpr double LookAgain = 0.25;
constexpr int LooksWithoutCut = 2;  // until it leaves

void ShowHint(Tweens& tweens, SceneObject& panel) {
  tweens.StopAllOf(panel);
  PopIn(tweens, panel, ShowSeconds);
}
void HideHint(Tweens& tweens, SceneObject& panel) {
  tweens.StopAllOf(panel);
  tweens.Start(ScaleTo(panel, glm::vec3(0), HideSeconds).OnComplete([&panel] { panel.SetActive(false); }));
}

class NotEnoughPowerIndicationControllerImpl final : public NotEnoughPowerIndicationController, public Initializable {
 public:
  NotEnoughPowerIndicationControllerImpl(HintsReferenceHolder& hints, WaitingView& waiting, Tweens& tweens,
                                         Lazy<AllUpgradesHolder> lines, Lazy<AudioHandler> audio, ILocalizedGame& texts,
                                         PelloramAnalytics& analytics)
      : panel_(*hints.powerPanel),
        waiting_(waiting),
        tweens_(tweens),
        lines_(lines),
        audio_(audio),
        analytics_(analytics) {
    hints.powerText->SetText(texts.NotEnoughPower());
  }

  void Initialize() override {
    subscriptions_.On(lines_->Get(UpgradeType::Engine).OnUpgrade, [this] { isEventSent_ = false; });
  }
  bool IsShown() const override { return isShown_; }

  void ShowIndication(int powerDelta) override {
    OnIndicationShown.Raise(powerDelta);
    audio_->PowerNotEnough();
    looks_ = 0;
    if (!isShown_) waiting_.StartRoutine(Show());
    if (std::exchange(isEventSent_, true)) return;
    analytics_.Log(GameEvents::NotEnoughPower, powerDelta);
  }

 private:
  Routine Show() {
    isShown_ = true;
    OnPanelShown.Raise(true);
    ShowHint(tweens_, panel_);
    co_await Seconds(ShortestShow);
    for (looks_ = 0; looks_ < LooksWithoutCut; ++looks_) co_await Seconds(LookAgain);
    HideHint(tweens_, panel_);
    co_await Seconds(LookAgain);
    isShown_ = false;
    OnPanelShown.Raise(false);
  }

  SceneObject& panel_;
  WaitingView& waiting_;
  Tweens& tweens_;
  Lazy<AllUpgradesHolder> lines_;
  Lazy<AudioHandler> audio_;
  PelloramAnalytics& analytics_;
  bool isShown_ = false;
  int looks_ = 0;             // since the last such cut
  bool isEventSent_ = false;  // for the engine as it is
  Subscriptions subscriptions_;
};

class NotEnoughFuelIndicationControllerImpl final : public NotEnoughFuelIndicationController, public Initializable {
 public:
  NotEnoughFuelIndicationControllerImpl(HintsReferenceHolder& hints, Lazy<IslandState> island,
                                        Lazy<FuelTankCapacityController> fuel,
                                        NotEnoughPowerIndicationController& power, Tweens& tweens,
                                        Lazy<AudioHandler> audio, ILocalizedGame& texts, PelloramAnalytics& analytics)
      : panel_(*hints.fuelPanel),
        island_(island),
        fuel_(fuel),
        power_(power),
        tweens_(tweens),
        audio_(audio),
        analytics_(analytics) {
    hints.fuelText->SetText(texts.NotEnoughFuelToolDeactivated());
  }

  void Initialize() override {
    subscriptions_.On(fuel_->OnFuelChanged, [this] { UpdateState(); });
    subscriptions_.On(island_->OnEnterIsland, [this] { UpdateState(); });
    subscriptions_.On(island_->OnExitIsland, [this] { UpdateState(); });
    subscriptions_.On(power_.OnPanelShown, [this] { UpdateState(); });
  }

 private:
  void UpdateState() {
    const bool isNeeded = !fuel_->IsFuelExist() && !island_->OnIsland() && !power_.IsShown();
    if (std::exchange(isShown_, isNeeded) == isNeeded) return;
    if (!isNeeded) return HideHint(tweens_, panel_);
    audio_->FuelNotEnough();
    ShowHint(tweens_, panel_);
    analytics_.Log(GameEvents::NotEnoughFuel);
  }

  SceneObject& panel_;
  Lazy<IslandState> island_;
  Lazy<FuelTankCapacityController> fuel_;
  NotEnoughPowerIndicationController& power_;
  Tweens& tweens_;
  Lazy<AudioHandler> audio_;
  PelloramAnalytics& analytics_;
  bool isShown_ = false;
  Subscriptions subscriptions_;
};

}  // namespace

void BindNotEnoughPowerIndicationController(Container& container) {
  container.Single<NotEnoughPowerIndicationControllerImpl>().As<NotEnoughPowerIndicationController>();
}
void BindNotEnoughFuelIndicationController(Container& container) {
  container.Single<NotEnoughFuelIndicationControllerImpl>().As<NotEnoughFuelIndicationController>();
}
