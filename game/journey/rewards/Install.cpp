#include "game/basics/core/Feature.h"
#include "game/journey/rewards/DailyBonusRewardFactory.h"
#include "game/journey/rewards/OwedPrizes.h"
#include "game/journey/rewards/PrizeRules.h"

Feature RewardsFeature() {
  return {
      .played =
          [](Container& container, Scene&) {
            container.Single<OwedPrizes>();
            BindDailyBonusRewardFactory(container);
          },
      .game =
          [](Container& container, Scene&) {
            BindPrizeRules(container);
            BindOwedPrizesGiver(container);
          },
  };
}
