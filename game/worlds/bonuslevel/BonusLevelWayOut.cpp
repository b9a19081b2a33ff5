#include "game/worlds/bonuslevel/BonusLevelWayOut.h"

#include "game/basics/services/PelloramAnalytics.h"
#include "game/basics/start/GameSceneLoad.h"
#include "game/journey/map/MapLevelDatabase.h"
#include "game/worlds/bonuslevel/BonusLevel.h"

namespace {

class BonusLevelWayOutImpl final : public BonusLevelWayOut {
 public:
  BonusLevelWayOutImpl(BonusWorld& world, GameSceneLoad& scenes, GeneralMapLevelDatabase& places,
                       PelloramAnalytics& analytics)
      : world_(world), scenes_(scenes), places_(places), analytics_(analytics) {}

  void GoOn() override {
    analytics_.Log(world_.left);
    Properties::Int& visits = world_.visits;
    visits.Set(visits() + 1);
    if (scenes_.LastBonusSceneLoadSource() != BonusSceneLoadSource::Button && TravelOn()) return;
    scenes_.LoadMainScene();
  }
  void GoAgain() override { scenes_.LoadBonusScene(world_.type, BonusSceneLoadSource::Reload); }

 private:
  /// To the next place on the map. True when a bonus world stands there, and is being loaded.
  bool TravelOn() {
    const int position = places_.GeneralMapLevelIndex() + 1;
    if (position >= std::ssize(places_.GeneralMapLevelsData())) return false;
    places_.SetGeneralMapLevelIndex(position);
    if (places_.GetMapLevelType(position) != MapLevelType::Bonus) return false;
    scenes_.LoadBonusScene(places_.GetBonusLevelType(places_.GetMapLevelIndex(position)), BonusSceneLoadSource::Map);
    return true;
  }

  BonusWorld& world_;
  GameSceneLoad& scenes_;
  GeneralMapLevelDatabase& places_;
  PelloramAnalytics& analytics_;
};

}  // namespace

void BindBonusLevelWayOut(Container& container) {
  container.Single<BonusLevelWayOutImpl>().As<BonusLevelWayOut>();
}
