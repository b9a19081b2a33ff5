#include "engine/content/Content.h"
#include "engine/view/Camera.h"
#include "game/basics/core/Feature.h"
#include "game/level/camera/CameraFollow.h"
#include "game/level/camera/TutorialCameraFocus.h"
#include "game/level/camera/ZoomButton.h"

Feature CameraFeature() {
  return {
      .components = [](ComponentTypes& types) { types.Add<TutorialArrow>(); },
      .played = [](Container& container, Scene& scene) { BindFromScene<Camera>(container, scene); },
      .game =
          [](Container& container, Scene& scene) {
            BindTutorialCameraFocus(container);
            BindFromScene<TutorialArrow>(container, scene);
            BindCameraFollow(container);
            BindZoomButton(container);
          },
  };
}
