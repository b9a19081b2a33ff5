#include "game/vehicle/WheelsView.h"

#include "engine/base/RuntimeUtils.h"
#include "game/vehicle/Car.h"

namespace {

class WheelsUpgradeViewImpl final : public WheelsUpgradeView {
 public:
  explicit WheelsUpgradeViewImpl(Car& car) : car_(car) {}

  void SetWheels(int wheelsLevel) override {
    const int index = UpgradeConverter::WheelsLevelToArrayIndex(wheelsLevel);
    if (index >= static_cast<int>(car_.wheelSets.size())) {
      RuntimeUtils::LogAndCrash(fmt::format("NewWheelsIndex {} is out of range", index));
    }
    for (const auto& wheel : car_.wheels) wheel->SetModel(car_.wheelSets[static_cast<std::size_t>(index)]);
  }
  void SetWheelsWithAnimation(int wheelsLevel) override {
    car_.ScaleDownScaleUp([this, wheelsLevel] { SetWheels(wheelsLevel); });
  }
  void ShrinkAndSwell() override { car_.ScaleDownScaleUp(); }

  void Rotate(float degrees) override {
    for (const auto& wheel : car_.wheels) {
      SceneObject& object = wheel->Object();
      object.SetLocalRotation(object.LocalRotation() * FromEuler({degrees, 0, 0}));
    }
  }

 private:
  Car& car_;
};

}  // namespace

void BindWheelsUpgradeView(Container& container) {
  container.Single<WheelsUpgradeViewImpl>().As<WheelsUpgradeView>();
}
