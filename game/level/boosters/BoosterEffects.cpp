#include "game/level/boosters/BoosterEffects.h"

#include <algorithm>
#include <optional>

#include "game/basics/core/Figures.h"
#include "game/level/boosters/BoostersController.h"
#include "game/level/boosters/MagnetEffect.h"
#include "game/level/collecting/CollectableHandler.h"
#include "game/level/collecting/ShovelIndication.h"
#include "game/level/collecting/TrunkCapacity.h"
#include "game/level/drone/DroneStateMachine.h"
#include "game/level/fuel/FuelTank.h"
#include "game/level/ground/UpgradeController.h"
#include "game/level/upgrades/UpgradeScreen.h"
#include "game/level/vehicle/SpeedEffects.h"

namespace {

class BoosterEffectsImpl final : public BoosterEffects, public FigureSource, public Initializable {
 public:
  BoosterEffectsImpl(Lazy<BoostersController> boosters, Lazy<UpgradeScreenController> upgrades,
                     Lazy<AllUpgradesHolder> lines, Lazy<FuelTankCapacityController> fuel,
                     Lazy<CollectableHandler> trunk, Lazy<TrunkCapacityController> gauge,
                     Lazy<ShovelIndication> fullTrunk, Lazy<DroneStateMachine> drone, MagnetEffect& magnet,
                     VFXSettings& looks)
      : boosters_(boosters),
        upgrades_(upgrades),
        lines_(lines),
        fuel_(fuel),
        trunk_(trunk),
        gauge_(gauge),
        fullTrunk_(fullTrunk),
        drone_(drone),
        magnet_(magnet),
        looks_(looks) {}

  void Initialize() override {
    for (Event<Booster&>* changed : {&boosters_->ActivateBoosterEvent, &boosters_->DeactivateBoosterEvent}) {
      subscriptions_.On(*changed, [this](Booster&) { Update(); });
    }
    for (Event<Screen&>* changed : {&upgrades_->OnScreenShown, &upgrades_->OnScreenHidden}) {
      subscriptions_.On(*changed, [this] { Update(); });
    }
  }

  bool IsOn(BoosterType type) const override {
    return std::ranges::any_of(effects_, [type](const Effect& effect) { return effect.type == type && effect.isOn; });
  }

  std::optional<double> Figure(std::string_view name) const override {
    constexpr std::string_view prefix = "effect.";
    if (!name.starts_with(prefix)) return std::nullopt;
    for (const Effect& effect : effects_) {
      if (EnumName(effect.type) == name.substr(prefix.size())) return effect.isOn;
    }
    return std::nullopt;
  }

 private:
  using Self = BoosterEffectsImpl;
  struct Effect {
    BoosterType type;
    void (Self::*apply)(bool isOn);
    std::optional<UpgradeType> line;  // has nothing left to sell to who owns the booster
    bool restsDuringUpgrades = false;
    bool isOn = false;
  };

  void Update() {
    for (Effect& effect : effects_) {
      const bool isOwned = boosters_->CheckOwnedEffect(effect.type);
      if (isOwned && effect.line) lines_->Get(*effect.line).OwnForGood();
      const bool rests = effect.restsDuringUpgrades && !isOwned && upgrades_->IsShown();
      const bool isOn = boosters_->CheckActiveEffect(effect.type) && !rests;
      if (std::exchange(effect.isOn, isOn) != isOn && effect.apply) (this->*effect.apply)(isOn);
    }
  }

  void LiftTrunkLimit(bool isOn) {
    trunk_->isInfinityCapacityBoosterPurchased = isOn;
    gauge_->SetTrunkBoosterPurchased(isOn);
    ShowTrunk();
  }
  void LendTrunk(bool isOn) {
    lines_->Get(UpgradeType::Trunk).SetLent(isOn);
    ShowTrunk();
  }
  void ShowTrunk() {
    gauge_->ResetSlider();
    trunk_->IsFullLoaded() ? fullTrunk_->EnableIndication() : fullTrunk_->DisableIndication();
  }
  void LendBlades(bool isOn) {
    lines_->Get(UpgradeType::Blade).SetLent(isOn);
    OnMaxBladeBoosterActivated.Raise(isOn);
  }
  void LendWheels(bool isOn) {
    lines_->Get(UpgradeType::Wheels).SetLent(isOn);
    isOn ? looks_.speedLines->Play() : looks_.speedLines->Stop();
  }
  void FillTank(bool isOn) { isOn ? fuel_->SetInfinityFuel() : fuel_->DisableInfinityFuel(); }
  void SendDrone(bool isOn) { isOn ? drone_->StartDrone() : drone_->StopDrone(); }
  void SwitchMagnet(bool isOn) {
    magnet_.SetOn(isOn);
    trunk_->SetMagnetBooster(isOn);
  }

  Lazy<BoostersController> boosters_;
  Lazy<UpgradeScreenController> upgrades_;
  Lazy<AllUpgradesHolder> lines_;
  Lazy<FuelTankCapacityController> fuel_;
  Lazy<CollectableHandler> trunk_;
  Lazy<TrunkCapacityController> gauge_;
  Lazy<ShovelIndication> fullTrunk_;
  Lazy<DroneStateMachine> drone_;
  MagnetEffect& magnet_;
  VFXSettings& looks_;
  // What sells better and what is never slowed is asked for where it counts.
  Effect effects_[9] = {
      {BoosterType::InfiniteCapacity, &Self::LiftTrunkLimit, UpgradeType::Trunk},
      {BoosterType::Magnet, &Self::SwitchMagnet, {}},
      {BoosterType::MaxBlade, &Self::LendBlades, UpgradeType::Blade, true},
      {BoosterType::MaxSpeed, &Self::LendWheels, UpgradeType::Wheels, true},
      {BoosterType::MaxUpgrade, &Self::LendTrunk, UpgradeType::Trunk, true},
      {BoosterType::InfiniteFuel, &Self::FillTank, UpgradeType::FuelTank, true},
      {BoosterType::Drone, &Self::SendDrone, {}},
      {BoosterType::Sell, nullptr, {}},
      {BoosterType::MaxPower, nullptr, UpgradeType::Engine},
  };
  Subscriptions subscriptions_;
};

}  // namespace

void BindBoosterEffects(Container& container) {
  container.Single<BoosterEffectsImpl>().As<BoosterEffects, FigureSource>();
}
