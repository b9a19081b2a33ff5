#include "engine/content/Content.h"
#include "engine/view/Camera.h"
#include "game/camera/CameraFollow.h"
#include "game/camera/TutorialCameraFocus.h"
#include "game/camera/ZoomButton.h"
#include "game/core/Feature.h"

Feature CameraFeature() {
  return {
      .components = [](ComponentTypes& types) { types.Add<TutorialArrow>(); },
      .game =
          [](Container& container, Scene& scene) {
            BindTutorialCameraFocus(container);
            BindFromScene<TutorialArrow>(container, scene);
            BindCameraFollow(container);
            BindZoomButton(container);
            BindFromScene<Camera>(container, scene);
          },
  };
}
