#include "game/level/vehicle/PlayerController.h"

#include "game/basics/core/PluginProperties.h"
#include "game/basics/core/Settings.h"
#include "game/basics/sounds/HapticService.h"
#include "game/basics/ui/ScreensOrchestrator.h"
#include "game/level/field/LevelMapGenerator.h"
#include "game/level/fuel/FuelTank.h"
#include "game/level/ground/TutorialCameraFocus.h"
#include "game/level/island/IslandTriggers.h"
#include "game/level/vehicle/BasePlayerController.h"
#include "game/level/vehicle/DryVehicle.h"

namespace {

class PlayerControllerImpl final : public BasePlayerController, public Initializable {
 public:
  PlayerControllerImpl(Clock& clock, Car& car, Joystick& joystick, PlayerAnimationController& animation,
                       PlayerSpeedController& speed, ShovelSettings& settings, ScreensProxy& screens,
                       UpgradeCollider& upgradeSpot, TutorialCameraFocus& focus, PelloramPluginProperties& switches,
                       HapticService& haptics, Lazy<FuelTankCapacityController> fuel, LevelMapGenerator& level)
      : BasePlayerController(clock, car, joystick, animation),
        speed_(speed),
        settings_(settings),
        screens_(screens),
        upgradeSpot_(upgradeSpot),
        focus_(focus),
        switches_(switches),
        haptics_(haptics),
        fuel_(fuel),
        level_(level) {}

  void Initialize() override {
    subscriptions_.On(screens_.OnScreenShowEvent, [this] { LockInput(InputLock::Screen); });
    subscriptions_.On(screens_.OnAllScreenHidden, [this] {
      UnlockInput(InputLock::UpgradeSpot);  // its screen has been, whatever came after it
      UnlockInput(InputLock::Screen);
    });
    subscriptions_.On(upgradeSpot_.OnCharacterEnter, [this] { LockInput(InputLock::UpgradeSpot); });
    subscriptions_.On(focus_.OnFocusStart, [this] { LockInput(InputLock::Focus); });
    subscriptions_.On(focus_.OnFocusFinish, [this] { UnlockInput(InputLock::Focus); });
  }
  bool IsLocked() const override { return BasePlayerController::IsLocked() && !switches_.UIHiderActive(); }
  void LockInput(InputLock by) override {
    BasePlayerController::LockInput(by);
    haptics_.StopContinuous();
  }

 private:
  float GetMoveSpeed() const override { return speed_.ResultSpeed(); }
  float GetRotateSpeed() const override { return settings_.rotationSpeed; }
  glm::vec3 Passable(glm::vec3 velocity) const override {
    return fuel_->IsFuelExist() ? velocity : WayOfDryVehicle(level_, GetCar().GetBody(), velocity);
  }

  PlayerSpeedController& speed_;
  ShovelSettings& settings_;
  ScreensProxy& screens_;
  UpgradeCollider& upgradeSpot_;
  TutorialCameraFocus& focus_;
  PelloramPluginProperties& switches_;
  HapticService& haptics_;
  Lazy<FuelTankCapacityController> fuel_;
  LevelMapGenerator& level_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindPlayerController(Container& container) {
  container.Single<PlayerControllerImpl>().As<PlayerController, Occupation, FigureSource>();
}
