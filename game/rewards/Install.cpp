#include "game/core/Feature.h"
#include "game/rewards/DailyBonusRewardFactory.h"

Feature RewardsFeature() {
  return {.game = [](Container& container, Scene&) { BindDailyBonusRewardFactory(container); }};
}
