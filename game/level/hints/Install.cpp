#include "engine/content/Content.h"
#include "game/basics/core/Feature.h"
#include "game/level/hints/Hints.h"

Feature HintsFeature() {
  return {
      .components = [](ComponentTypes& types) { types.Add<HintsReferenceHolder>(); },
      .game =
          [](Container& container, Scene& scene) {
            BindFromScene<HintsReferenceHolder>(container, scene);
            BindNotEnoughPowerIndicationController(container);
            BindNotEnoughFuelIndicationController(container);
          },
  };
}
