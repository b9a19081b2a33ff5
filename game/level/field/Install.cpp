#include "game/basics/core/Feature.h"
#include "game/level/field/LevelMapGenerator.h"
#include "game/level/field/LevelProgress.h"
#include "game/level/field/LevelStateHandler.h"
#include "game/level/field/LevelTypeSequence.h"
#include "game/level/field/LevelsStatistics.h"

Feature FieldFeature() {
  return {
      .project = [](Container& container) { BindLevelTypeSequence(container); },
      .game =
          [](Container& container, Scene&) {
            BindLevelMapGenerator(container);
            BindLevelsStatistics(container);
            BindLevelProgress(container);
            BindLevelStateHandler(container);
          },
  };
}
