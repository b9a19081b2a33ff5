#include "engine/content/Content.h"
#include "game/core/Feature.h"
#include "game/levelflow/LevelEnd.h"

Feature LevelflowFeature() {
  return {
      .components = [](ComponentTypes& types) { types.Add<LevelCompletedTitle>(); },
      .game =
          [](Container& container, Scene& scene) {
            BindFromScene<LevelCompletedTitle>(container, scene);
            BindLevelEnd(container);
          },
  };
}
