#include "game/level/island/IslandState.h"

#include "game/basics/ui/ScreensOrchestrator.h"
#include "game/level/island/IslandTriggers.h"

namespace {

class IslandStateImpl final : public IslandState, public Occupation, public Initializable {
 public:
  explicit IslandStateImpl(IslandTrigger& trigger) : trigger_(trigger) {}

  void Initialize() override {
    subscriptions_.On(trigger_.OnEnterTriggerEvent, [this](Collider& other) {
      if (onIsland_ || !IsCharacter(other)) return;
      onIsland_ = true;
      OnEnterIsland.Raise();
    });
    subscriptions_.On(trigger_.OnExitTriggerEvent, [this](Collider& other) {
      if (!onIsland_ || !IsCharacter(other)) return;
      onIsland_ = false;
      OnExitIsland.Raise();
    });
  }
  bool OnIsland() const override { return onIsland_; }
  bool IsGoingOn() const override { return !onIsland_; }  // the player cuts
  bool LetsGiftsCome() const override { return true; }

 private:
  IslandTrigger& trigger_;
  bool onIsland_ = false;
  Subscriptions subscriptions_;
};

}  // namespace

void BindIslandState(Container& container) {
  container.Single<IslandStateImpl>().As<IslandState, Occupation>();
}
