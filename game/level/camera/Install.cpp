#include "engine/content/Content.h"
#include "engine/view/Camera.h"
#include "game/basics/core/Feature.h"
#include "game/level/camera/CameraFollow.h"
#include "game/level/camera/ZoomButton.h"

Feature CameraFeature() {
  return {
      .played = [](Container& container, Scene& scene) { BindFromScene<Camera>(container, scene); },
      .game =
          [](Container& container, Scene&) {
            BindCameraFollow(container);
            BindZoomButton(container);
          },
  };
}
