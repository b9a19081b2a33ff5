#include "game/basics/core/Feature.h"
#include "game/level/field/GroundColliderHandler.h"
#include "game/level/field/LevelMapGenerator.h"
#include "game/level/field/LevelProgress.h"
#include "game/level/field/LevelProgressController.h"
#include "game/level/field/LevelRestoration.h"
#include "game/level/field/LevelStateHandler.h"
#include "game/level/field/LevelTypeSequence.h"
#include "game/level/field/TextureIssuer.h"

Feature FieldFeature() {
  return {
      .project = [](Container& container) { BindLevelTypeSequence(container); },
      .game =
          [](Container& container, Scene&) {
            BindLevelMapGenerator(container);
            BindLevelProgress(container);
            BindLevelRestoration(container);
            BindSettings<CubeSettings>(container, "cubes");
            BindTextureIssuer(container);
            BindCubesOrderController(container);
            BindRollOrderController(container);
            BindCollectableCubeProgress(container);
            BindGroundColliderHandler(container);
            BindLevelProgressController(container);
            BindLevelStateHandler(container);
          },
  };
}
