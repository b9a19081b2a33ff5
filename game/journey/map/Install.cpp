#include "engine/content/Content.h"
#include "game/basics/core/Feature.h"
#include "game/journey/map/HighestAvailableLevelParser.h"
#include "game/journey/map/MapBlind.h"
#include "game/journey/map/MapChangerStart.h"
#include "game/journey/map/MapGameScenesLoader.h"
#include "game/journey/map/MapLevelDatabase.h"
#include "game/journey/map/MapLevelView.h"
#include "game/journey/map/MapScene.h"
#include "game/journey/map/MapTransition.h"

Feature MapFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<MapBlindReferenceHolderComponent>();
            types.Add<MapControlPanelComponent>();
            types.Add<MapLevelView>();
            types.Add<MapLevelViewButton>();
            types.Add<MapLevelViewPeople>();
            types.Add<MapLevelViewStars>();
            types.Add<MapPartView>();
            types.Add<MapReferenceHolder>();
            types.Add<MapTransitionSettings>();
            types.Add<MapWave>();
            types.Add<Swaying>();
          },
      .project =
          [](Container& container) {
            BindMapLevelDatabase(container);
            BindGeneralMapLevelDatabase(container);
          },
      .game =
          [](Container& container, Scene& scene) {
            BindFromScene<MapTransitionSettings>(container, scene);
            BindFromScene<MapBlindReferenceHolderComponent>(container, scene);
            BindHighestAvailableLevelParser(container);
            BindMapGameScenesLoader(container);
            BindMapChangerStart(container);
            BindMapTransitionController(container);
            BindMapBlindView(container);
          },
  };
}
