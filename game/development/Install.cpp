#include "game/core/Feature.h"
#include "game/development/DevelopmentPanel.h"
#include "game/development/FrameRates.h"
#include "game/development/LevelChanger.h"
#include "game/ui/Popup.h"

Feature DevelopmentFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<DevelopmentPanelReferenceHolder>();
            types.Add<ZoomReferenceHolder>();
            types.Add<FPSDisplayComponent>();
          },
      .game =
          [](Container& container, Scene& scene) {
            BindPelloramLevelChangerProxy(container);
            if (container.Get<CloudBuildManifest>().IsDistributionBuild()) return;
            BindPopupParts<DevelopmentPanelReferenceHolder>(container, scene, {"screens/development"});
            BindFromScene<ZoomReferenceHolder>(container, scene);
            BindDevelopmentPanel(container);
            BindDevelopmentLevels(container);
            BindDevelopmentGifts(container);
            BindDevelopmentSwitches(container);
            BindZoomPlugin(container);
          },
  };
}
