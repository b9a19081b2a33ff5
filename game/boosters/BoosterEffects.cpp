#include "game/boosters/BoosterEffects.h"

#include "game/boosters/BoostersController.h"
#include "game/fuel/FuelTank.h"
#include "game/upgrades/UpgradeController.h"
#include "game/upgrades/UpgradeScreen.h"

namespace {

class InfinityFuelBoosterControllerImpl final : public InfinityFuelBoosterController, public Initializable {
 public:
  InfinityFuelBoosterControllerImpl(Lazy<BoostersController> boosters, Lazy<FuelTankCapacityController> fuel,
                                    Lazy<AllUpgradesHolder> lines, Lazy<UpgradeScreenController> upgrades)
      : boosters_(boosters), fuel_(fuel), lines_(lines), upgrades_(upgrades) {}

  void Initialize() override {
    subscriptions_.On(boosters_->ActivateBoosterEvent, [this](Booster& booster) {
      if (booster.CurrentType() == BoosterType::InfiniteFuel) ActivateBooster();
    });
    subscriptions_.On(boosters_->DeactivateBoosterEvent, [this](Booster& booster) {
      if (booster.CurrentType() == BoosterType::InfiniteFuel) DeactivateBooster();
    });
    subscriptions_.On(upgrades_->OnScreenShown, [this] { DeactivateBooster(); });
    subscriptions_.On(upgrades_->OnScreenHidden, [this] {
      if (boosters_->CheckActiveBooster(BoosterType::InfiniteFuel)) ActivateBooster();
    });
  }

  void ActivateBooster() override {
    if (std::exchange(isActive_, true)) return;
    if (IsOwned()) lines_->Get(UpgradeType::FuelTank).SetFull();
    fuel_->SetInfinityFuel();
  }
  void DeactivateBooster() override {
    if (std::exchange(isActive_, false) && !IsOwned()) fuel_->DisableInfinityFuel();
  }

 private:
  bool IsOwned() const { return boosters_->CheckIAPActiveBooster(BoosterType::InfiniteFuel); }

  Lazy<BoostersController> boosters_;
  Lazy<FuelTankCapacityController> fuel_;
  Lazy<AllUpgradesHolder> lines_;
  Lazy<UpgradeScreenController> upgrades_;
  bool isActive_ = false;
  Subscriptions subscriptions_;
};

}  // namespace

void BindInfinityFuelBoosterController(Container& container) {
  container.Single<InfinityFuelBoosterControllerImpl>().As<InfinityFuelBoosterController>();
}
