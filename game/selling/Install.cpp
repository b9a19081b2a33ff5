#include "engine/content/Content.h"
#include "game/core/Feature.h"
#include "game/selling/RewardCoin.h"
#include "game/selling/RewardCoinsHandler.h"
#include "game/selling/SellHandler.h"

Feature SellingFeature() {
  return {
      .game =
          [](Container& container, Scene&) {
            BindSettings<RewardCoinDynamicSetting>(container, "coins");
            BindRewardCoinsHandler(container);
            BindSellHandler(container);
            BindRewardCoinFactory(container);
          },
  };
}
