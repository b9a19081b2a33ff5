#include "game/core/Bootstrap.h"
#include "game/core/LocalLoader.h"
#include "game/economy/Car.h"
#include "game/install/Installers.h"
#include "game/localization/SceneTexts.h"
#include "game/ui/ScreenPresets.h"
#include "game/ui/Splash.h"

void AddGameComponents(ComponentTypes& types) {
  types.Add<LocalLoaderCanvasEventsComponent>();
  types.Add<BootstrapComponent>();
  types.Add<SceneContext>();
  types.Add<DontDestroySDKSceneObject>();
  types.Add<SplashComponent>();
  types.Add<ScreenStatePreset>();
  types.Add<ScreenStateReader>();
  types.Add<WheelsRotator>();
  types.Add<Car>();
  types.Add<SceneText>();
  types.Add<SimpleLocalization>();
  types.Add<InLevelLocalizationReferenceHolder>();
}
