#include "engine/content/Content.h"
#include "game/boosters/BoosterContinueScreen.h"
#include "game/boosters/BoosterEffects.h"
#include "game/boosters/BoosterGetScreen.h"
#include "game/boosters/BoosterSpawnAnimator.h"
#include "game/boosters/BoostersController.h"
#include "game/boosters/BoostersInLevel.h"
#include "game/boosters/BoostersInfo.h"
#include "game/boosters/BoostersList.h"
#include "game/boosters/BoostersSettings.h"
#include "game/boosters/BoostersTimeInfo.h"
#include "game/boosters/FirstBoosters.h"
#include "game/boosters/InLevelBoosterOrder.h"
#include "game/boosters/MagnetEffect.h"
#include "game/boosters/OwnedBoosters.h"
#include "game/core/Feature.h"
#include "game/ui/Popup.h"

Feature BoostersFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<BoostersListReferenceHolder>();
            types.Add<BoosterContinueScreenReferenceHolder>();
            types.Add<BoostersGetScreenReferenceHolder>();
            types.Add<BoosterPickup>();
          },
      .project = [](Container& container) { BindBoostersTimeInfo(container); },
      .game =
          [](Container& container, Scene& scene) {
            BindFromScene<BoostersListReferenceHolder>(container, scene);
            BindFromScene<BoosterContinueScreenReferenceHolder>(container, scene);
            BindPopupParts<BoostersGetScreenReferenceHolder>(container, scene, {"screens/boosterGet"});
            BindSettings<BoostersSettings>(container, "boosters");
            BindMagnetEffect(container);
            BindBoosterEffects(container);
            BindBoosterContinueScreenController(container);
            BindBoostersListController(container);
            BindBoostersInfo(container);
            BindBoostersController(container);
            BindInLevelBoosterOrder(container);
            BindBoosterSpawnAnimator(container);
            BindBoostersGetScreenEventController(container);
            BindBoostersInLevelController(container);
            BindFirstBoosters(container);
            BindOwnedBoosters(container);
          },
  };
}
