#include "game/basics/core/Feature.h"
#include "game/worlds/bonuslevel/BonusLevel.h"
#include "game/worlds/bonuslevel/BonusLevelScreens.h"

Feature BonuslevelFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<BonusLevelReferenceHolder>();
            types.Add<BonusLevelTimeEndedReferenceHolder>();
            types.Add<BonusLevelExitPopupReferenceHolder>();
          },
  };
}
