#include "game/bonuslevels/SandVacuum.h"
#include "game/core/Feature.h"

/// Scenes bind the services of their sand themselves.
Feature BonuslevelsFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<SandLevelProceduralMeshComponent>();
            types.Add<SandLevelVacuumSettings>();
          },
  };
}
