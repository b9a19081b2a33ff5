#include "engine/content/Content.h"
#include "game/basics/core/Feature.h"
#include "game/basics/ui/Popup.h"
#include "game/level/boosters/BoosterContinueScreen.h"
#include "game/level/boosters/BoosterEffects.h"
#include "game/level/boosters/BoosterGetScreen.h"
#include "game/level/boosters/BoosterSpawnAnimator.h"
#include "game/level/boosters/BoostersController.h"
#include "game/level/boosters/BoostersInLevel.h"
#include "game/level/boosters/BoostersInfo.h"
#include "game/level/boosters/BoostersList.h"
#include "game/level/boosters/BoostersProperties.h"
#include "game/level/boosters/BoostersTimeInfo.h"
#include "game/level/boosters/FirstBoosters.h"
#include "game/level/boosters/InLevelBoosterOrder.h"
#include "game/level/boosters/MagnetEffect.h"
#include "game/level/boosters/OwnedBoosters.h"

Feature BoostersFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<BoostersListReferenceHolder>();
            types.Add<BoosterContinueScreenReferenceHolder>();
            types.Add<BoostersGetScreenReferenceHolder>();
            types.Add<BoosterPickup>();
          },
      .project =
          [](Container& container) {
            BindBoostersTimeInfo(container);
            container.Single<BoostersProperties>().As<FigureSource>();
          },
      .game =
          [](Container& container, Scene& scene) {
            BindFromScene<BoostersListReferenceHolder>(container, scene);
            BindFromScene<BoosterContinueScreenReferenceHolder>(container, scene);
            BindPopupParts<BoostersGetScreenReferenceHolder>(container, scene, {"screens/boosterGet"});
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
