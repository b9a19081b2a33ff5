#include "game/journey/map/MapController.h"

#include "game/basics/core/SavedData.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/journey/map/MapLevelDatabase.h"
#include "game/journey/map/MapParts.h"
#include "game/level/travel/LevelProgressController.h"

namespace {

class MapControllerImpl final : public MapController {
 public:
  MapControllerImpl(MapLevelDatabase& levels, LevelProgressController& progress, MapPartController& parts,
                    MapScriptController& script, SavedData& saved, PelloramAnalytics& analytics)
      : levels_(levels), progress_(progress), parts_(parts), script_(script), saved_(saved), analytics_(analytics) {}

  void Show() override {
    MapLevelData& current = levels_.CurrentLevel();
    current.isActive = true;
    parts_.Show();
    if (progress_.LevelPassed() && !current.isPassed) {
      current.isPassed = true;
      current.starCount = progress_.StarsCount();
      levels_.CreateNextLevel();
      script_.LevelPassedScript();
      analytics_.Log(GameEvents::MapShownNewLevel);
    }
    levels_.SaveData();
    saved_.SaveSoon();
    analytics_.Log(GameEvents::MapShown);
  }

 private:
  MapLevelDatabase& levels_;
  LevelProgressController& progress_;
  MapPartController& parts_;
  MapScriptController& script_;
  SavedData& saved_;
  PelloramAnalytics& analytics_;
};

}  // namespace

void BindMapController(Container& container) {
  container.Single<MapControllerImpl>().As<MapController>();
}
