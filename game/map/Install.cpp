#include "game/core/Feature.h"
#include "game/map/MapChangerStart.h"
#include "game/map/MapGameScenesLoader.h"
#include "game/map/MapLevelDatabase.h"
#include "game/map/MapTransition.h"

Feature MapFeature() {
  return {
      .project =
          [](Container& container) {
            BindMapLevelDatabase(container);
            BindGeneralMapLevelDatabase(container);
          },
      .game =
          [](Container& container, Scene&) {
            BindMapGameScenesLoader(container);
            BindMapChangerStart(container);
            BindMapTransitionController(container);
          },
  };
}
