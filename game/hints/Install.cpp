#include "engine/content/Content.h"
#include "game/core/Feature.h"
#include "game/hints/Hints.h"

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
