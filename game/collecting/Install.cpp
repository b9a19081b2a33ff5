#include "game/collecting/CollectableHandler.h"
#include "game/collecting/CollectablesFactory.h"
#include "game/collecting/TrunkCapacity.h"
#include "game/core/Feature.h"

Feature CollectingFeature() {
  return {
      .game =
          [](Container& container, Scene&) {
            BindTrunkCapacityController(container);
            BindCollectableHandler(container);
            BindCollectablesFactory(container);
          },
  };
}
