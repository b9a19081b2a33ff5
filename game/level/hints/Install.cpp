#include "engine/content/Content.h"
#include "game/basics/core/Feature.h"
#include "game/level/hints/Hints.h"
#include "game/level/hints/TutorialScreen.h"

Feature HintsFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<HintsReferenceHolder>();
            types.Add<TutorialCursorVIew>();
            types.Add<TutorialScreenReferenceHolder>();
          },
      .game =
          [](Container& container, Scene& scene) {
            BindFromScene<HintsReferenceHolder>(container, scene);
            BindNotEnoughPowerIndicationController(container);
            BindNotEnoughFuelIndicationController(container);
            BindFromScene<TutorialScreenReferenceHolder>(container, scene);
            BindTutorialScreenController(container);
          },
  };
}
