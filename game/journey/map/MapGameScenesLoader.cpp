#include "game/journey/map/MapGameScenesLoader.h"

#include <algorithm>

#include "game/basics/core/GameSceneLoad.h"
#include "game/basics/core/Player.h"
#include "game/basics/sounds/AudioHandler.h"
#include "game/basics/ui/Splash.h"
#include "game/journey/map/MapLevelDatabase.h"
#include "game/level/island/TravelHandler.h"

namespace {

class MapGameScenesLoaderImpl final : public MapGameScenesLoader {
 public:
  MapGameScenesLoaderImpl(GeneralMapLevelDatabase& places, TravelHandler& travel, GameSceneLoad& scenes,
                          Player& properties, Splash& splash, AudioHandler& audio)
      : places_(places), travel_(travel), scenes_(scenes), properties_(properties), splash_(splash), audio_(audio) {}

  void LoadLevelScene(int position) override {
    if (places_.CurrentLevel().MapLevelType == MapLevelType::Core) travel_.LeaveCoreLevel();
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
