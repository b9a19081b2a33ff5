#include "engine/content/Content.h"
#include "game/basics/core/Feature.h"
#include "game/basics/ui/Popup.h"
#include "game/daily/dailybonus/DailyBonusProperties.h"
#include "game/daily/dailybonus/DailyBonusRewardScreen.h"
#include "game/daily/dailybonus/DailyBonusScreen.h"
#include "game/daily/dailybonus/DailyBonusShowController.h"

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
      .project = [](Container& container) { container.Single<DailyBonusProperties>().As<FigureSource>(); },
      .game =
          [](Container& container, Scene& scene) {
            BindSettings<DailyBonusSettings>(container, "dailyBonus");
            BindPopupParts<DailyBonusReferenceHolder>(container, scene, {"screens/dailyBonus"});
            BindFromScene<DailyBonusRewardScreenReferenceHolder>(container, scene);
            BindDailyBonusShowController(container);
            BindDailyBonusRewardController(container);
            BindDailyBonusRewardScreen(container);
            BindDailyBonusScreenController(container);
          },
  };
}
