#include "engine/content/Content.h"
#include "game/basics/core/Feature.h"
#include "game/level/fuel/FuelTank.h"

Feature FuelFeature() {
  return {
      .game =
          [](Container& container, Scene&) {
            BindFuelTankCapacityView(container);
            BindFuelTankCapacityController(container);
          },
  };
}
