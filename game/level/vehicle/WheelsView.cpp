#include "game/level/vehicle/WheelsView.h"

#include "game/level/ground/Car.h"

namespace {

class WheelsUpgradeViewImpl final : public WheelsUpgradeView {
 public:
  explicit WheelsUpgradeViewImpl(Car& car) : car_(car) {}

  void SetWheels(int wheelsLevel) override {
    car_.look->SetWheels(UpgradeConverter::WheelsLevelToArrayIndex(wheelsLevel));
  }
  void SetWheelsWithAnimation(int wheelsLevel) override {
    car_.ScaleDownScaleUp([this, wheelsLevel] { SetWheels(wheelsLevel); });
  }
  void ShrinkAndSwell() override { car_.ScaleDownScaleUp(); }

 private:
  Car& car_;
};

}  // namespace

void BindWheelsUpgradeView(Container& container) {
  container.Single<WheelsUpgradeViewImpl>().As<WheelsUpgradeView>();
}
