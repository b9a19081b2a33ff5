#include "game/core/Feature.h"
#include "game/cubes/CubeField.h"
#include "game/cubes/CubeHandler.h"
#include "game/cubes/CubesCounter.h"
#include "game/cubes/CubesTypeChanger.h"
#include "game/cubes/CubesTypeController.h"
#include "game/cubes/FlyingCubes.h"
#include "game/cubes/PaletteHandler.h"
#include "game/cubes/ShovelIndication.h"

Feature CubesFeature() {
  return {
      .game =
          [](Container& container, Scene&) {
            BindPaletteHandler(container);
            BindCubesTypeController(container);
            BindCubesTypeChanger(container);
            BindFlyingCubes(container);
            BindCubeHandler(container);
            BindCubesCounter(container);
            BindCubeField(container);
            BindShovelIndication(container);
          },
  };
}
