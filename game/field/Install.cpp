#include "game/core/Feature.h"
#include "game/field/GroundColliderHandler.h"
#include "game/field/LevelMapGenerator.h"
#include "game/field/LevelProgress.h"
#include "game/field/LevelProgressController.h"
#include "game/field/LevelRestoration.h"
#include "game/field/LevelStateHandler.h"
#include "game/field/LevelTypeSequence.h"
#include "game/field/TextureIssuer.h"

Feature FieldFeature() {
  return {
      .project = [](Container& container) { BindLevelTypeSequence(container); },
      .game =
          [](Container& container, Scene&) {
            BindLevelMapGenerator(container);
            BindLevelProgress(container);
            BindLevelRestoration(container);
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
