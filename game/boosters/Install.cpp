#include "engine/content/Content.h"
#include "game/boosters/BoosterContinueScreen.h"
#include "game/boosters/BoosterEffects.h"
#include "game/boosters/BoostersController.h"
#include "game/boosters/BoostersInfo.h"
#include "game/boosters/BoostersList.h"
#include "game/boosters/BoostersTimeInfo.h"
#include "game/core/Feature.h"

Feature BoostersFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<BoostersListReferenceHolder>();
            types.Add<BoosterContinueScreenReferenceHolder>();
          },
      .project = [](Container& container) { BindBoostersTimeInfo(container); },
      .game =
          [](Container& container, Scene& scene) {
            BindFromScene<BoostersListReferenceHolder>(container, scene);
            BindFromScene<BoosterContinueScreenReferenceHolder>(container, scene);
            BindInfinityFuelBoosterController(container);
            BindBoosterContinueScreenController(container);
            BindBoostersListController(container);
            BindBoostersInfo(container);
            BindBoostersController(container);
          },
  };
}
