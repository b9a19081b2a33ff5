#include "engine/content/Content.h"
#include "game/core/Feature.h"
#include "game/dailybonus/DailyBonusRewardCheckers.h"
#include "game/dailybonus/DailyBonusRewardScreen.h"
#include "game/dailybonus/DailyBonusScreen.h"
#include "game/dailybonus/DailyBonusShowController.h"
#include "game/ui/Popup.h"

Feature DailybonusFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<DailyBonusReferenceHolder>();
            types.Add<DailyBonusDayPanel>();
            types.Add<DailyBonusProgressPrizePoint>();
            types.Add<DailyBonusMainProgressPanel>();
            types.Add<DailyBonusRewardScreenReferenceHolder>();
          },
      .game =
          [](Container& container, Scene& scene) {
            BindSettings<DailyBonusSettings>(container, "dailyBonus");
            BindPopupParts<DailyBonusReferenceHolder>(container, scene, {"screens/dailyBonus"});
            BindFromScene<DailyBonusRewardScreenReferenceHolder>(container, scene);
            BindDailyBonusShowController(container);
            BindDailyBonusRewardCheckers(container);
            BindDailyBonusRewardController(container);
            BindDailyBonusRewardScreen(container);
            BindDailyBonusScreenController(container);
          },
  };
}
