#include "engine/content/Content.h"
#include "engine/ui/Controls.h"
#include "engine/view/Camera.h"
#include "game/core/OneTimeInitialize.h"
#include "game/core/Pausing.h"
#include "game/core/RoutineHosts.h"
#include "game/core/RuntimeTickableHandler.h"
#include "game/core/Settings.h"
#include "game/economy/Car.h"
#include "game/install/Installers.h"
#include "game/level/CameraFollow.h"
#include "game/level/PlayerController.h"
#include "game/localization/SceneTexts.h"
#include "game/ui/ScreensOrchestrator.h"

namespace {

void BindSettings(Container& container) {
  ::BindSettings<ShovelSettings>(container, "shovel");
  BindGamePausing(container);
}

void BindOnSceneObjects(Container& container, Scene& scene) {
  BindInLevelLocalization(container, scene);
  BindFromScene<Camera>(container, scene);
  BindWaitingView(container);
  BindPending(container);
  BindFromScene<Joystick>(container, scene);
  BindFromScene<Car>(container, scene);
}

void BindSceneObjects(Container& container) {
  BindPlayerController(container);
  BindPlayerSpeedController(container);
  BindPlayerAnimationController(container);
  BindCameraFollow(container);
}

void BindUI(Container& container) {
  BindScreensOrchestrator(container);
  BindScreensProxy(container);
}

void BindMisc(Container& container) {
  BindOneTimeInitialize(container);
  BindRuntimeTickableHandler(container);
}

}  // namespace

void InstallGame(Container& container, Scene& scene) {
  FillCanvasTexts(scene);
  BindSettings(container);
  BindOnSceneObjects(container, scene);
  BindSceneObjects(container);
  BindUI(container);
  BindMisc(container);
}
