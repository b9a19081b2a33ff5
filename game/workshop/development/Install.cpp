#include "game/basics/core/Feature.h"
#include "game/basics/ui/Popup.h"
#include "game/workshop/development/BladeColliderResizer.h"
#include "game/workshop/development/DevelopmentPanel.h"
#include "game/workshop/development/FrameRates.h"
#include "game/workshop/development/LevelChanger.h"

Feature DevelopmentFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<DevelopmentPanelReferenceHolder>();
            types.Add<DevelopmentLevelsReferenceHolder>();
            types.Add<DevelopmentGiftsReferenceHolder>();
            types.Add<DevelopmentSwitchesReferenceHolder>();
            types.Add<DevelopmentMissionsReferenceHolder>();
            types.Add<ZoomReferenceHolder>();
            types.Add<CubePluginsReferenceHolder>();
            types.Add<FPSDisplayComponent>();
          },
      .game =
          [](Container& container, Scene& scene) {
            BindPelloramLevelChangerProxy(container);
            if (container.Get<CloudBuildManifest>().IsDistributionBuild()) return;
            BindPopupParts<DevelopmentPanelReferenceHolder>(container, scene, {"screens/development"});
            BindFromScene<ZoomReferenceHolder>(container, scene);
            BindFromScene<CubePluginsReferenceHolder>(container, scene);
            BindFromScene<DevelopmentLevelsReferenceHolder>(container, scene);
            BindFromScene<DevelopmentGiftsReferenceHolder>(container, scene);
            BindFromScene<DevelopmentSwitchesReferenceHolder>(container, scene);
            BindFromScene<DevelopmentMissionsReferenceHolder>(container, scene);
            BindDevelopmentPanel(container);
            BindDevelopmentLevels(container);
            BindDevelopmentGifts(container);
            BindDevelopmentMissions(container);
            BindDevelopmentSwitches(container);
            BindZoomPlugin(container);
            BindCubePlugins(container);
            BindBladeColliderResizer(container);
          },
  };
}
