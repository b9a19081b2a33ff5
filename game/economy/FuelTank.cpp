#include "game/economy/FuelTank.h"

namespace {

class EndlessTank final : public FuelTankCapacityController {
 public:
  bool IsFuelExist() const override { return true; }
  void SpendFuel() override {}
  void Refueling() override {}
};

}  // namespace

void BindFuelTankCapacityController(Container& container) {
  container.Single<EndlessTank>().As<FuelTankCapacityController>();
}
