#include "engine/content/Content.h"
#include "game/core/Feature.h"
#include "game/tutorials/BoosterUpgradeTutorials.h"
#include "game/tutorials/StartGuide.h"
#include "game/tutorials/TutorialFTUE.h"
#include "game/tutorials/TutorialOrder.h"
#include "game/tutorials/TutorialPath.h"
#include "game/tutorials/TutorialPathView.h"
#include "game/tutorials/TutorialScreen.h"
#include "game/tutorials/TutorialUpgradeEngine.h"
#include "game/tutorials/UpgradeLesson.h"

Feature TutorialsFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<PathIndicatorSettings>();
            types.Add<TutorialPathView>();
            types.Add<TutorialCursorVIew>();
            types.Add<TutorialScreenReferenceHolder>();
            types.Add<SteeringHint>();
            types.Add<StartGuideReferenceHolder>();
          },
      .game =
          [](Container& container, Scene& scene) {
            BindFromScene<PathIndicatorSettings>(container, scene);
            BindTutorialPathController(container);
            BindFromScene<TutorialPathView>(container, scene);
            BindTutorialOrder(container);
            BindTutorialFTUE(container);
            BindTutorialUpgradeEngine(container);
            BindMagnetBoosterUpgradeTutorial(container);
            BindDroneBoosterUpgradeTutorial(container);
            BindUpgradeLesson(container);
            BindFromScene<TutorialScreenReferenceHolder>(container, scene);
            BindTutorialScreenController(container);
            BindFromScene<StartGuideReferenceHolder>(container, scene);
            BindStartGuide(container);
            BindStartValuesController(container);
            BindPassedGuide(container);
          },
  };
}
