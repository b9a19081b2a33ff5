#include "game/basics/core/Feature.h"
#include "game/journey/bonusvisit/BonusSceneLoader.h"
#include "game/journey/bonusvisit/BonusVisitProperties.h"
#include "game/journey/bonusvisit/MainSceneState.h"

Feature BonusvisitFeature() {
  return {
      .project =
          [](Container& container) {
            container.Single<BonusVisitProperties>().As<FigureSource>();
            container.Single<MainSceneStateData>();
          },
      .game =
          [](Container& container, Scene&) {
            BindBonusSceneLoader(container);
            BindMainSceneStateRestore(container);
          },
  };
}
