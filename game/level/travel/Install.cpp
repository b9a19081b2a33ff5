#include "game/basics/core/Feature.h"
#include "game/level/travel/LevelProgressController.h"
#include "game/level/travel/LevelRestoration.h"
#include "game/level/travel/TravelHandler.h"

Feature TravelFeature() {
  return {
      .game =
          [](Container& container, Scene&) {
            BindInLevelObjectsHandler(container);
            BindInLevelMechanic(container);
            BindTravelHandler(container);
            BindLevelRestoration(container);
            BindLevelProgressController(container);
          },
  };
}
