#include "game/journey/map/MapGameScenesLoader.h"

#include <algorithm>

#include "game/basics/core/Player.h"
#include "game/basics/sounds/AudioHandler.h"
#include "game/basics/start/GameSceneLoad.h"
#include "game/basics/ui/Splash.h"
#include "game/journey/map/MapLevelDatabase.h"
#include "game/level/travel/TravelHandler.h"

namespace {

class MapGameScenesLoaderImpl final : public MapGameScenesLoader {
 public:
  MapGameScenesLoaderImpl(MapLevelDatabase& levels, GeneralMapLevelDatabase& places, TravelHandler& travel,
                          GameSceneLoad& scenes, Player& properties, Splash& splash, AudioHandler& audio)
      : levels_(levels),
        places_(places),
        travel_(travel),
        scenes_(scenes),
        properties_(properties),
        splash_(splash),
        audio_(audio) {}

  void LoadLevelScene(int position) override {
    MapLevelData& left = places_.CurrentLevel();
    left.isActive = false;
    left.isCanTravel = true;
    places_.GeneralMapLevelsData().at(static_cast<std::size_t>(position))->isActive = true;
    levels_.SaveData();
    if (left.MapLevelType == MapLevelType::Core) travel_.LeaveCoreLevel();
    splash_.Show();
    audio_.Clicked();
    const int index = places_.GetMapLevelIndex(position);
    if (places_.GetMapLevelType(position) == MapLevelType::Bonus) {
      SetLevel(places_.GetNextCoreIndex(position));
      scenes_.LoadBonusScene(places_.GetBonusLevelType(index), BonusSceneLoadSource::Map);
    } else {
      SetLevel(index);
      travel_.TravelCoreLevel(index);
      scenes_.LoadMainScene();
    }
    places_.SetGeneralMapLevelIndex(position);
  }

 private:
  void SetLevel(int index) {
    properties_.LevelIndex.Set(index);
    properties_.HighestAvailableLevelIndex.Set(std::max(index, properties_.HighestAvailableLevelIndex()));
  }

  MapLevelDatabase& levels_;
  GeneralMapLevelDatabase& places_;
  TravelHandler& travel_;
  GameSceneLoad& scenes_;
  Player& properties_;
  Splash& splash_;
  AudioHandler& audio_;
};

}  // namespace

void BindMapGameScenesLoader(Container& container) {
  container.Single<MapGameScenesLoaderImpl>().As<MapGameScenesLoader>();
}
