#include "game/workshop/development/LevelChanger.h"

#include <algorithm>

#include "game/basics/core/GameProperties.h"
#include "game/basics/start/GameSceneLoad.h"
#include "game/basics/ui/Splash.h"
#include "game/journey/map/MapRecord.h"
#include "game/level/field/LevelStateHandler.h"
#include "game/level/field/LevelsStatistics.h"
#include "game/level/fuel/FuelTank.h"
#include "game/level/travel/TravelHandler.h"

std::string MapUpTo(int levelIndex, const std::string& map) {
  MapLevelsData levels = MapLevelsData::Read(map);
  levels.ExtendTo(levelIndex);
  return levels.Write();
}

namespace {

class PelloramLevelChangerProxyImpl final : public PelloramLevelChangerProxy {
 public:
  PelloramLevelChangerProxyImpl(GameProperties& properties, LevelStateHandler& state, TravelHandler& travel,
                                FuelTankCapacityController& fuel, Splash& splash, GameSceneLoad& scenes)
      : properties_(properties), state_(state), travel_(travel), fuel_(fuel), splash_(splash), scenes_(scenes) {}

  int AllLevels() const override { return LevelTemplateCount; }
  void ChangeLevel(int level) override {
    const int index = std::clamp(level - 1, 0, GameProperties::Levels.most);
    properties_.LevelsInfo.Set(MapUpTo(index, properties_.LevelsInfo()));
    properties_.LevelIndex.Set(index);
    properties_.ClearLevelProgress();
  }
  void RestartScene() override {
    if (std::exchange(restarts_, true)) return;
    state_.RemoveStateAndLock();  // first: a save that runs can't bring the level back
    properties_.ClearLevelProgress();
    properties_.HighestAvailableLevelIndex.Set(
        std::max(properties_.LevelIndex(), properties_.HighestAvailableLevelIndex()));
    fuel_.Refueling();
    OnRestartEvent.Raise();
    travel_.Reset();
    splash_.Show();
    scenes_.LoadMainScene();
  }

 private:
  GameProperties& properties_;
  LevelStateHandler& state_;
  TravelHandler& travel_;
  FuelTankCapacityController& fuel_;
  Splash& splash_;
  GameSceneLoad& scenes_;
  bool restarts_ = false;
};

}  // namespace

void BindPelloramLevelChangerProxy(Container& container) {
  container.Single<PelloramLevelChangerProxyImpl>().As<PelloramLevelChangerProxy>();
}
