#include "engine/content/Content.h"
#include "game/core/Feature.h"
#include "game/tutorials/TutorialPath.h"
#include "game/tutorials/TutorialPathView.h"

Feature TutorialsFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<PathIndicatorSettings>();
            types.Add<TutorialPathView>();
          },
      .game =
          [](Container& container, Scene& scene) {
            BindFromScene<PathIndicatorSettings>(container, scene);
            BindTutorialPathController(container);
            BindFromScene<TutorialPathView>(container, scene);
          },
  };
}
