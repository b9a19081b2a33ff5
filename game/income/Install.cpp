#include "engine/content/Content.h"
#include "game/core/Feature.h"
#include "game/income/EconomyCalculator.h"
#include "game/income/LevelEconomy.h"

Feature IncomeFeature() {
  return {
      .game =
          [](Container& container, Scene&) {
            BindSettings<ItemEconomySettings>(container, "items");
            BindEconomyCalculator(container);
            BindLevelsStatistics(container);
            BindLevelIncomeCalculator(container);
            BindCollectableCubeEconomy(container);
            BindCubePower(container);
          },
  };
}
