#include "game/basics/ui/ScreensOrchestrator.h"
#include "game/level/vehicle/BasePlayerController.h"
#include "game/worlds/bonuslevel/BonusLevel.h"

namespace {

constexpr float TurnPerSpeed = 10;

/// Drives at one speed, whatever the player's vehicle is worth elsewhere.
class BonusLevelPlayerControllerImpl final : public BasePlayerController, public Initializable {
 public:
  BonusLevelPlayerControllerImpl(Clock& clock, Car& car, Joystick& joystick, PlayerAnimationController& animation,
                                 ScreensProxy& screens, BonusWorld& world)
      : BasePlayerController(clock, car, joystick, animation), screens_(screens), world_(world) {}

  void Initialize() override {
    subscriptions_.On(screens_.OnScreenShowEvent, [this] { LockInput(InputLock::Screen); });
    subscriptions_.On(screens_.OnAllScreenHidden, [this] { UnlockInput(InputLock::Screen); });
  }

 private:
  float GetMoveSpeed() const override { return world_.speed; }
  float GetRotateSpeed() const override { return world_.speed * TurnPerSpeed; }

  ScreensProxy& screens_;
  BonusWorld& world_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindBonusLevelPlayerController(Container& container) {
  container.Single<BonusLevelPlayerControllerImpl>().As<PlayerController, Occupation, FigureSource>();
}
