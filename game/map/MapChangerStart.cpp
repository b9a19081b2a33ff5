#include "game/map/MapChangerStart.h"

#include "game/core/SavedData.h"
#include "game/field/LevelProgressController.h"
#include "game/map/MapGameScenesLoader.h"
#include "game/map/MapLevelDatabase.h"

namespace {

/// There is nothing to see on the way yet: the next place begins at once.
class MapChangerStartImpl final : public MapChangerStart, public MapSceneController, public MapTravelController {
 public:
  MapChangerStartImpl(MapLevelDatabase& levels, GeneralMapLevelDatabase& places, LevelProgressController& progress,
                      MapGameScenesLoader& loader, SavedData& saved)
      : levels_(levels), places_(places), progress_(progress), loader_(loader), saved_(saved) {}

  MapSceneController& GetMapSceneController() override { return *this; }
  MapTravelController& GetMapTravelController() override { return *this; }
  void TravelToLevel(MapLevelView&) override {}

  void Show() override {
    levels_.Initialize();
    MapLevelData& current = levels_.CurrentLevel();
    if (!progress_.LevelPassed()) return;
    if (!std::exchange(current.isPassed, true)) {
      current.starCount = progress_.StarsCount();
      levels_.CreateNextLevel();
    }
    saved_.SaveSoon();
    loader_.LoadLevelScene(places_.GeneralMapLevelIndex() + 1);
  }
  void Hide() override {}

 private:
  MapLevelDatabase& levels_;
  GeneralMapLevelDatabase& places_;
  LevelProgressController& progress_;
  MapGameScenesLoader& loader_;
  SavedData& saved_;
};

}  // namespace

void BindMapChangerStart(Container& container) {
  container.Single<MapChangerStartImpl>().As<MapChangerStart>();
}
