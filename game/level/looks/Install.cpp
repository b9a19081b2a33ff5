#include "game/basics/core/Feature.h"
#include "game/level/looks/CubesTypeController.h"
#include "game/level/looks/FlyingCubes.h"
#include "game/level/looks/RollResources.h"
#include "game/level/looks/TextureIssuer.h"

Feature LooksFeature() {
  return {
      .game =
          [](Container& container, Scene&) {
            BindSettings<CubeSettings>(container, "cubes");
            BindTextureIssuer(container);
            BindCubesOrderController(container);
            BindRollOrderController(container);
            BindCubesTypeController(container);
            BindRollSlicingResourcesLoader(container);
            BindFlyingCubes(container);
          },
  };
}
