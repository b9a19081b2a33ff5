#include "engine/content/Content.h"
#include "engine/ui/Controls.h"
#include "engine/view/Camera.h"
#include "game/boosters/BoostersController.h"
#include "game/core/OneTimeInitialize.h"
#include "game/core/Pausing.h"
#include "game/core/RoutineHosts.h"
#include "game/core/RuntimeTickableHandler.h"
#include "game/core/SceneEffects.h"
#include "game/core/Settings.h"
#include "game/economy/BladeView.h"
#include "game/economy/Car.h"
#include "game/economy/EconomyCalculator.h"
#include "game/economy/FuelTank.h"
#include "game/economy/LevelEconomy.h"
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
#include "game/localization/SceneTexts.h"
#include "game/ui/CounterWait.h"
#include "game/ui/GameScreen.h"
#include "game/ui/ScreensOrchestrator.h"

namespace {

void BindSettings(Container& container, Scene& scene) {
  ::BindSettings<ShovelSettings>(container, "shovel");
  ::BindSettings<RewardCoinDynamicSetting>(container, "coins");
  BindEconomyCalculator(container);
  BindFromScene<IslandTrigger>(container, scene);
  BindGamePausing(container);
}

void BindOnSceneObjects(Container& container, Scene& scene) {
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
  BindFromScene<BladesParent>(container, scene);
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

void BindNewEconomy(Container& container) {
  BindFTUEUpgradeInfo(container);
  BindWheelsUpgradeView(container);
  BindUpgradeLines(container);
  BindUpgradeResultController(container);
  BindUpgradeScreenController(container);
  BindFuelTankCapacityController(container);
  BindTrunkCapacityController(container);
}

void BindSceneObjects(Container& container) {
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
  BindShovelIndication(container);
  BindPositionController(container);
}

void BindUI(Container& container, Scene& scene) {
  BindScreensOrchestrator(container);
  BindScreensProxy(container);
  BindIslandState(container);
  BindFromScene<CustomGameScreenReferenceHolder>(container, scene);
  BindCountersParentingController(container);
  BindGameScreenEventsController(container);
  BindLevelProgressController(container);
  BindCounterWait(container);
  BindAllUpgradesHolder(container);
  BindBoostersController(container);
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
  BindNewEconomy(container);
  BindSceneObjects(container);
  BindUI(container, scene);
  BindMisc(container);
  BindLevelStateHandler(container);
  BindHapticService(container);
  BindRewardCoinFactory(container);
}
