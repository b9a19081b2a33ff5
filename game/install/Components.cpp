#include "game/boosters/BoosterContinueScreen.h"
#include "game/boosters/BoostersList.h"
#include "game/core/Bootstrap.h"
#include "game/core/LocalLoader.h"
#include "game/economy/BladeView.h"
#include "game/economy/Car.h"
#include "game/economy/FuelStation.h"
#include "game/economy/Hints.h"
#include "game/economy/RefuelingOffer.h"
#include "game/economy/SpeedEffects.h"
#include "game/economy/UpgradeScreen.h"
#include "game/economy/WheelTrails.h"
#include "game/install/Installers.h"
#include "game/level/CuttableObjectProperties.h"
#include "game/level/IslandTriggers.h"
#include "game/levelflow/LevelEnd.h"
#include "game/localization/SceneTexts.h"
#include "game/services/OfferButton.h"
#include "game/tutorials/TutorialPath.h"
#include "game/tutorials/TutorialPathView.h"
#include "game/ui/Buttons.h"
#include "game/ui/GameScreen.h"
#include "game/ui/LoadingScreen.h"
#include "game/ui/PopupMotion.h"
#include "game/ui/Rays.h"
#include "game/ui/ScreenFitting.h"
#include "game/ui/ScreenPresets.h"
#include "game/ui/SettingsScreen.h"
#include "game/ui/Splash.h"
#include "game/ui/SplashPicture.h"

void AddGameComponents(ComponentTypes& types) {
  types.Add<LocalLoaderCanvasEventsComponent>();
  types.Add<BootstrapComponent>();
  types.Add<SceneContext>();
  types.Add<DontDestroySDKSceneObject>();
  types.Add<SplashComponent>();
  types.Add<SplashPicture>();
  types.Add<SplashCubes>();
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
  types.Add<WheelTrails>();
  types.Add<VFXSettings>();
  types.Add<PathIndicatorSettings>();
  types.Add<TutorialPathView>();
  types.Add<MapCollider>();
  types.Add<FuelStationCollider>();
  types.Add<LevelCompletedTitle>();
  types.Add<PopupMotion>();
  types.Add<Rays>();
  types.Add<ToggleComponent>();
  types.Add<OfferButton>();
  types.Add<CustomSettingsScreenReferenceHolder>();
  types.Add<LoadingScreenReferenceHolder>();
  types.Add<UpgradeScreenReferenceHolder>();
  types.Add<UpgradeScreenInfluencePanelReferenceHolder>();
  types.Add<UpgradeScreenPanelReferenceHolder>();
  types.Add<UpgradeScreenPanelInfluenceReferenceHolder>();
  types.Add<HintsReferenceHolder>();
  types.Add<RefuelingScreenReferenceHolder>();
  types.Add<RefuelingButtonReferenceHolder>();
  types.Add<InfinityFuelPopupReferenceHolder>();
  types.Add<BoostersListReferenceHolder>();
  types.Add<BoosterContinueScreenReferenceHolder>();
  types.Add<SceneText>();
  types.Add<SimpleLocalization>();
  types.Add<InLevelLocalizationReferenceHolder>();
  types.Add<BannerFitter>();
  types.Add<SafeAreaFitter>();
  types.Add<RawImagePreserveAspect>();
  types.Add<ByCircleSpawner>();
  types.Add<InLevelButtonComponent>();
  types.Add<MultiImageButton>();
  types.Add<VersionComponent>();
}
