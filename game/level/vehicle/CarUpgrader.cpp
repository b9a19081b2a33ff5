#include "game/level/vehicle/CarUpgrader.h"

#include "game/basics/core/Player.h"
#include "game/level/upgrades/UpgradeController.h"
#include "game/level/vehicle/Car.h"
#include "game/level/vehicle/CarParts.h"
#include "game/level/vehicle/WheelsView.h"

namespace {

class CarUpgraderImpl final : public CarUpgrader, public Initializable {
 public:
  CarUpgraderImpl(Car& car, CarPartSettings& parts, Player& properties, WheelsUpgradeView& wheels,
                  Lazy<AllUpgradesHolder> lines)
      : car_(car), parts_(parts), properties_(properties), wheels_(wheels), lines_(lines) {}

  void Initialize() override { car_.look->SetBody(Exists(properties_.BodyIndex()) ? properties_.BodyIndex() : 0); }

  void ChangeBody(int newBodyIndex, int oldBodyIndex) override {
    if (!Exists(oldBodyIndex) || !Exists(newBodyIndex)) return;
    OnTryToPutModelOnCar.Raise(newBodyIndex);
    car_.ScaleDownScaleUp([this, newBodyIndex] { car_.look->SetBody(newBodyIndex); });
  }

  void SetSpecialOfferVehicle(int bodyIndex) override {
    const int before = properties_.BodyIndex();
    properties_.BodyIndex.Set(bodyIndex);
    UpgradeController& wheels = lines_->Get(UpgradeType::Wheels);
    wheels.SetLevel(wheels.MaxUpgradeLevel());
    wheels_.SetWheelsWithAnimation(wheels.Level());
    ChangeBody(bodyIndex, before);
  }

 private:
  bool Exists(int index) const { return index >= 0 && index < static_cast<int>(parts_.bodies.size()); }

  Car& car_;
  CarPartSettings& parts_;
  Player& properties_;
  WheelsUpgradeView& wheels_;
  Lazy<AllUpgradesHolder> lines_;
};

}  // namespace

void BindCarUpgrader(Container& container) {
  container.Single<CarUpgraderImpl>().As<CarUpgrader>();
}
