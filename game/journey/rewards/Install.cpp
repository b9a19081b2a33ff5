#include "game/basics/core/Feature.h"
#include "game/journey/rewards/DailyBonusRewardFactory.h"

Feature RewardsFeature() {
  return {.played = [](Container& container, Scene&) { BindDailyBonusRewardFactory(container); }};
}
