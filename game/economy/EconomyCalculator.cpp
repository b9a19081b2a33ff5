#include "game/economy/EconomyCalculator.h"

#include "game/economy/Car.h"
#include "game/economy/UpgradeController.h"

namespace {

class EconomyCalculatorImpl final : public EconomyCalculator {
 public:
  EconomyCalculatorImpl(CarProxy& car, Lazy<AllUpgradesHolder> upgrades) : car_(car), upgrades_(upgrades) {}
  int AmountOfCubesY() const override { return car_.Trunk().ChildCount() / (AmountOfCubesX * AmountOfCubesZ); }
  int TrunkCapacity() const override { return static_cast<int>(upgrades_->Get(UpgradeType::Trunk).UpgradeValue()); }

 private:
  CarProxy& car_;
  Lazy<AllUpgradesHolder> upgrades_;
};

}  // namespace

void BindEconomyCalculator(Container& container) {
  container.Single<EconomyCalculatorImpl>().As<EconomyCalculator>();
}
