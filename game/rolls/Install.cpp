#include "engine/content/Content.h"
#include "game/core/Feature.h"
#include "game/rolls/RollMesh.h"
#include "game/rolls/RollResources.h"
#include "game/rolls/RollSlicingController.h"
#include "game/rolls/SlicingRollController.h"

Feature RollsFeature() {
  return {
      .game =
          [](Container& container, Scene&) {
            BindSettings<RollingSettings>(container, "rolling");
            BindSlicingRollController(container);
            BindRollSlicingController(container);
            BindRollSlicingResourcesLoader(container);
          },
  };
}
