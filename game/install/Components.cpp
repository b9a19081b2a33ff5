#include "game/core/Bootstrap.h"
#include "game/core/LocalLoader.h"
#include "game/economy/BladeView.h"
#include "game/economy/Car.h"
#include "game/install/Installers.h"
#include "game/level/CuttableObjectProperties.h"
#include "game/level/IslandTriggers.h"
#include "game/localization/SceneTexts.h"
#include "game/ui/GameScreen.h"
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
  types.Add<BladesParent>();
  types.Add<GenericCollider>();
  types.Add<CuttableObjectProperties>();
  types.Add<IslandTrigger>();
  types.Add<SellBuildingCollider>();
  types.Add<SellBuildingCoinsCollider>();
  types.Add<UpgradeCollider>();
  types.Add<GaugeReferenceHolder>();
  types.Add<CustomGameScreenReferenceHolder>();
  types.Add<Car>();
  types.Add<SceneText>();
  types.Add<SimpleLocalization>();
  types.Add<InLevelLocalizationReferenceHolder>();
}
