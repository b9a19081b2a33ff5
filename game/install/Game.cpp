#include "engine/content/Content.h"
#include "engine/ui/Controls.h"
#include "engine/view/Camera.h"
#include "game/boosters/BoosterContinueScreen.h"
#include "game/boosters/BoosterEffects.h"
#include "game/boosters/BoostersController.h"
#include "game/boosters/BoostersInfo.h"
#include "game/boosters/BoostersList.h"
#include "game/core/OneTimeInitialize.h"
#include "game/core/Pausing.h"
#include "game/core/RoutineHosts.h"
#include "game/core/RuntimeTickableHandler.h"
#include "game/core/SceneEffects.h"
#include "game/core/Settings.h"
#include "game/economy/BladeState.h"
#include "game/economy/BladeView.h"
#include "game/economy/Car.h"
#include "game/economy/EconomyCalculator.h"
#include "game/economy/FuelStation.h"
#include "game/economy/FuelTank.h"
#include "game/economy/Hints.h"
#include "game/economy/LevelEconomy.h"
#include "game/economy/RefuelingOffer.h"
#include "game/economy/SpeedEffects.h"
#include "game/economy/TextureIssuer.h"
#include "game/economy/UpgradeController.h"
#include "game/economy/UpgradeScreen.h"
#include "game/economy/WheelsView.h"
#include "game/install/Installers.h"
#include "game/level/AudioHandler.h"
#include "game/level/CameraFollow.h"
#include "game/level/CollectableHandler.h"
#include "game/level/CollectablesFactory.h"
#include "game/level/CubeHandler.h"
#include "game/level/CubesTypeChanger.h"
#include "game/level/CubesTypeController.h"
#include "game/level/FlyingCubes.h"
#include "game/level/GroundColliderHandler.h"
#include "game/level/HapticService.h"
#include "game/level/IslandState.h"
#include "game/level/IslandTriggers.h"
#include "game/level/LevelMapGenerator.h"
#include "game/level/LevelProgress.h"
#include "game/level/LevelProgressController.h"
#include "game/level/LevelRestoration.h"
#include "game/level/LevelStateHandler.h"
#include "game/level/PaletteHandler.h"
#include "game/level/PlayerController.h"
#include "game/level/RewardCoin.h"
#include "game/level/RewardCoinsHandler.h"
#include "game/level/SellHandler.h"
#include "game/level/ShovelIndication.h"
#include "game/level/TravelHandler.h"
#include "game/levelflow/LevelEnd.h"
#include "game/localization/SceneTexts.h"
#include "game/services/AdsManager.h"
#include "game/services/IAP.h"
#include "game/store/InfiniteFuelOffer.h"
#include "game/tutorials/TutorialCameraFocus.h"
#include "game/tutorials/TutorialPath.h"
#include "game/tutorials/TutorialPathView.h"
#include "game/ui/Buttons.h"
#include "game/ui/CounterWait.h"
#include "game/ui/FlightManager.h"
#include "game/ui/GameScreen.h"
#include "game/ui/LoadingScreen.h"
#include "game/ui/ScreensOrchestrator.h"
#include "game/ui/SettingsScreen.h"
#include "game/ui/TimeButtons.h"

namespace {

void BindSettings(Container& container, Scene& scene) {
  ::BindSettings<ShovelSettings>(container, "shovel");
  ::BindSettings<RewardCoinDynamicSetting>(container, "coins");
  BindFromScene<PathIndicatorSettings>(container, scene);
  ::BindSettings<ItemEconomySettings>(container, "items");
  BindEconomyCalculator(container);
  BindFromScene<VFXSettings>(container, scene);
  BindFromScene<BoostersListReferenceHolder>(container, scene);
  BindFromScene<BoosterContinueScreenReferenceHolder>(container, scene);
  BindFromScene<LoadingScreenReferenceHolder>(container, scene);
  BindFromScene<IslandTrigger>(container, scene);
  BindGamePausing(container);
  BindFromScene<HintsReferenceHolder>(container, scene);
  BindFromScene<RefuelingScreenReferenceHolder>(container, scene);
  BindFromScene<RefuelingButtonReferenceHolder>(container, scene);
  BindFromScene<InfinityFuelPopupReferenceHolder>(container, scene);
  ::BindSettings<FlightSettings>(container, "flights");
  ::BindSettings<UpgradePanelSettings>(container, "upgradePanels");
}

void BindOnSceneObjects(Container& container, Scene& scene) {
  BindTutorialCameraFocus(container);
  BindInLevelLocalization(container, scene);
  BindFromScene<Camera>(container, scene);
  BindWaitingView(container);
  BindPending(container);
  BindFromScene<UpgradeCollider>(container, scene);
  BindFromScene<Joystick>(container, scene);
  BindFromScene<Car>(container, scene);
  BindFromScene<SellBuildingCollider>(container, scene);
  BindFromScene<SellBuildingCoinsCollider>(container, scene);
  BindCarProxy(container);
  BindLevelsStatistics(container);
  BindFromScene<MapCollider>(container, scene);
  BindFromScene<BladesParent>(container, scene);
  BindInfinityFuelBoosterController(container);
  BindInLevelObjectsHandler(container);
  BindNotEnoughPowerIndicationController(container);
  BindNotEnoughFuelIndicationController(container);
  BindInLevelMechanic(container);
  container.Single<InLevelObjectsHolder>();
}

void BindLevel(Container& container) {
  BindPaletteHandler(container);
  BindLevelMapGenerator(container);
  BindBladeUpgradeView(container);
  BindCubesCounter(container);
  BindLevelProgress(container);
  BindLevelRestoration(container);
  BindCubesTypeController(container);
  BindCubesTypeChanger(container);
  BindFlyingCubes(container);
}

void BindEconomy(Container& container) {
  BindLevelIncomeCalculator(container);
  BindCollectableCubeEconomy(container);
  BindTextureIssuer(container);
  BindCubesOrderController(container);
  BindRollOrderController(container);
  BindCubePower(container);
  BindCollectableCubeProgress(container);
}

void BindNewEconomy(Container& container, Scene& scene) {
  BindFTUEUpgradeInfo(container);
  BindWheelsUpgradeView(container);
  BindUpgradeLines(container);
  BindUpgradeResultController(container);
  BindUpgradeScreenController(container);
  BindUpgradeScreenPanelController(container);
  BindFromScene<UpgradeScreenReferenceHolder>(container, scene);
  BindUpgradeScreenView(container);
  BindFuelTankCapacityView(container);
  BindFuelTankCapacityController(container);
  BindUpgradeScreenInfluencePanelController(container);
  BindFuelStationController(container);
  BindFromScene<FuelStationCollider>(container, scene);
  BindTrunkCapacityController(container);
  BindRefuelingScreenController(container);
  BindInfinityFuelPopupController(container);
  BindRefuelingButtonView(container);
  BindRefuelingButtonController(container);
  BindBladeState(container);
  BindFromScene<LevelCompletedTitle>(container, scene);
  BindLevelEnd(container);
  BindGameScreenTimeButtonController(container);
}

void BindSceneObjects(Container& container, Scene& scene) {
  BindPlayerController(container);
  BindPlayerSpeedController(container);
  BindPlayerAnimationController(container);
  BindCameraFollow(container);
  BindCubeHandler(container);
  BindGroundColliderHandler(container);
  BindCollectableHandler(container);
  BindRewardCoinsHandler(container);
  BindCollectablesFactory(container);
  BindSellHandler(container);
  BindTravelHandler(container);
  BindTutorialPathController(container);
  BindFromScene<TutorialPathView>(container, scene);
  BindShovelIndication(container);
  BindPositionController(container);
  BindStageProperties(container);
}

void BindUI(Container& container, Scene& scene) {
  BindScreensOrchestrator(container);
  BindScreensProxy(container);
  BindIslandState(container);
  BindFromScene<CustomGameScreenReferenceHolder>(container, scene);
  BindCountersParentingController(container);
  BindGameScreenEventsController(container);
  BindFromScene<CustomSettingsScreenReferenceHolder>(container, scene);
  BindSettingsScreenEventsController(container);
  BindSpeedVFX(container);
  BindScreenVFX(container);
  BindLevelProgressController(container);
  BindCounterWait(container);
  BindButtonHelper(container);
  BindFlightManager(container);
  BindAllUpgradesHolder(container);
  BindBoosterContinueScreenController(container);
  BindBoostersListController(container);
  BindBoostersInfo(container);
  BindBoostersController(container);
  BindInfiniteFuelSpecialOffer(container);
  BindLoadingScreenController(container);
}

void BindMisc(Container& container) {
  BindAudioHandler(container);
  BindOneTimeInitialize(container);
  BindRuntimeTickableHandler(container);
}

}  // namespace

void InstallGame(Container& container, Scene& scene) {
  FillCanvasTexts(scene);
  BindMigrationOnNewEconomy(container);
  BindSettings(container, scene);
  BindOnSceneObjects(container, scene);
  BindLevel(container);
  BindEconomy(container);
  BindNewEconomy(container, scene);
  BindSceneObjects(container, scene);
  BindUI(container, scene);
  BindMisc(container);
  BindLevelStateHandler(container);
  BindHapticService(container);
  BindRewardCoinFactory(container);
  BindPelloramAdsManager(container);
  BindIAP(container);
}
