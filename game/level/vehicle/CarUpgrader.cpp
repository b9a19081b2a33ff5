#include "game/level/vehicle/CarUpgrader.h"

#include "game/basics/core/Player.h"
#include "game/level/ground/Car.h"
#include "game/level/ground/CarParts.h"

namespace {

class CarUpgraderImpl final : public CarUpgrader, public Initializable {
 public:
  CarUpgraderImpl(Car& car, CarPartSettings& parts, Player& properties)
      : car_(car), parts_(parts), properties_(properties) {}

  void Initialize() override { car_.look->SetBody(properties_.BodyIndex()); }

  void ChangeBody(int newBodyIndex, int oldBodyIndex) override {
    if (!Exists(oldBodyIndex) || !Exists(newBodyIndex)) return;
    OnTryToPutModelOnCar.Raise(newBodyIndex);
    car_.ScaleDownScaleUp([this, newBodyIndex] { car_.look->SetBody(newBodyIndex); });
  }

 private:
  bool Exists(int index) const { return index >= 0 && index < static_cast<int>(parts_.bodies.size()); }

  Car& car_;
  CarPartSettings& parts_;
  Player& properties_;
};

}  // namespace

void BindCarUpgrader(Container& container) {
  container.Single<CarUpgraderImpl>().As<CarUpgrader>();
}
