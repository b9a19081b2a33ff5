#include "game/basics/core/Feature.h"
#include "game/basics/ui/Popup.h"
#include "game/journey/levelflow/FinalScreen.h"
#include "game/level/looks/CubesTypeController.h"
#include "game/worlds/bonuslevel/BonusLevel.h"
#include "game/worlds/crystal/BlackHole.h"
#include "game/worlds/crystal/CrystalFeedback.h"
#include "game/worlds/crystal/CrystalLevel.h"
#include "game/worlds/crystal/CrystalLevelController.h"
#include "game/worlds/crystal/CrystalLevelParts.h"
#include "game/worlds/crystal/CrystalLevelProperties.h"
#include "game/worlds/crystal/CrystalScreens.h"
#include "game/worlds/crystal/CubeCounter.h"

namespace {

BonusWorld World(CrystalLevelProperties& properties) {
  return {
      .type = BonusLevelType::BlackHole,
      .visits = properties.CurrentLevel,
      .started = GameEvents::CrystalStartBonusLevel,
      .timeEndedScreenShown = GameEvents::CrystalTimeEndedScreenShown,
      .timeAdded = GameEvents::CrystalTimeAdded,
      .left = GameEvents::CrystalLevelExit,
      .speed = 5,
      .oddVisitsPace = 1.3f,
      .overviewSeconds = 1,
      .approachSeconds = 1,
      .cameraOffset = {0, 33.3f, -18.77f},
      .cameraPitch = 57.741f,
      .farPlane = 700,
  };
}

void BindCrystalWorld(Container& container, Scene& scene) {
  BindSettings<CrystalLevelSettings>(container, "crystalLevel");
  BindFromScene<CrystalLevelReferenceHolder>(container, scene);
  BindFromScene<CrystalLevelBlackHoleSettings>(container, scene);
  BindPopupParts<CrystalLevelUpgradeReferenceHolder>(container, scene, {"screens/bonusUpgrades"});
  BindPopupParts<CrystalLevelTutorialReferenceHolder>(container, scene, {"screens/bonusTutorial"});
  BindPopupParts<CrystalLevelFailReferenceHolder>(container, scene, {"screens/bonusFail"});
  auto& finalScreen = container.Get<FinalScreenReferenceHolder>();
  container.Get<Content>().Create({"crystal/picture"}, *finalScreen.picture);
  SceneObjectExtensions::RequireComponent<PopupFrame>(&finalScreen.Object()).coins = false;  // this world pays none
  BindCubesTypeController(container);
  BindCrystalLevel(container);
  BindBonusLevel(container, scene, World(container.Get<CrystalLevelProperties>()));
  BindCrystalLevelBlackHoleController(container);
  BindCrystalLevelCubeCounter(container);
  BindCrystalFeedback(container);
  BindCrystalLevelUpgradeController(container);
  BindCrystalLevelFailScreen(container);
  BindCrystalLevelController(container);
}

}  // namespace

Feature CrystalFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<CrystalLevelReferenceHolder>();
            types.Add<CrystalLevelBlackHoleSettings>();
            types.Add<CrystalLevelCubeComponent>();
            types.Add<CrystalLevelUpgradeReferenceHolder>();
            types.Add<CrystalLevelTutorialReferenceHolder>();
            types.Add<CrystalLevelFailReferenceHolder>();
          },
      .project = [](Container& container) { container.Single<CrystalLevelProperties>().As<FigureSource>(); },
      .scenes = {{"Crystal", BindCrystalWorld}},
  };
}
