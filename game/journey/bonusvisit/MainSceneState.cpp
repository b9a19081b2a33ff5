#include "game/journey/bonusvisit/MainSceneState.h"

#include "game/basics/start/GameSceneLoad.h"
#include "game/basics/ui/ScreensOrchestrator.h"
#include "game/level/ground/Car.h"
#include "game/level/island/IslandState.h"
#include "game/level/travel/LevelRestoration.h"

namespace {

class MainSceneStateRestoreImpl final : public Initializable {
 public:
  MainSceneStateRestoreImpl(ScreensOrchestrator& screens, MainSceneStateData& state, LevelRestoration& level,
                            IslandState& island, CarProxy& car, GameSceneLoad& scenes)
      : screens_(screens), state_(state), level_(level), island_(island), car_(car), scenes_(scenes) {}

  void Initialize() override {
    subscriptions_.On(scenes_.OnLoadingBonusSceneEvent, [this] { SaveMainSceneState(); });
    // A fresh level has nothing to go back to.
    if (scenes_.NeedRestore()) subscriptions_.On(level_.OnLevelRestoredEvent, [this] { Load(); });
  }

 private:
  void SaveMainSceneState() {
    state_.Position = car_.Transform().Position();
    state_.Rotation = car_.Transform().Rotation();
    state_.OpenedScreens = screens_.OpenedScreensIndexes();
    state_.OnIsland = island_.OnIsland();
  }
  void Load() {
    if (state_.OnIsland) {
      car_.Transform().SetPosition(state_.Position);
      car_.Transform().SetRotation(state_.Rotation);
    }
    screens_.OpenScreensWithIndexes(state_.OpenedScreens);
  }

  ScreensOrchestrator& screens_;
  MainSceneStateData& state_;
  LevelRestoration& level_;
  IslandState& island_;
  CarProxy& car_;
  GameSceneLoad& scenes_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindMainSceneStateRestore(Container& container) {
  container.Single<MainSceneStateRestoreImpl>();
}
