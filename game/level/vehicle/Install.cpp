#include "engine/content/Content.h"
#include "engine/ui/Controls.h"
#include "game/basics/core/CallbacksComponent.h"
#include "game/basics/core/Feature.h"
#include "game/level/ground/CarLook.h"
#include "game/level/vehicle/BladeState.h"
#include "game/level/vehicle/BladeView.h"
#include "game/level/vehicle/CarDetailer.h"
#include "game/level/vehicle/CarRenderer.h"
#include "game/level/vehicle/CarUpgrader.h"
#include "game/level/vehicle/EconomyCalculator.h"
#include "game/level/vehicle/MagnetCollider.h"
#include "game/level/vehicle/PlayerController.h"
#include "game/level/vehicle/PlayersCarLook.h"
#include "game/level/vehicle/SpeedEffects.h"
#include "game/level/vehicle/StageProperties.h"
#include "game/level/vehicle/WheelTrails.h"
#include "game/level/vehicle/WheelsView.h"

Feature VehicleFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<BladesParent>();
            types.Add<GenericCollider>();
            types.Add<CaterpillarRotator>();
            types.Add<PlayersCarLook>();
            types.Add<CallbacksComponent>();
            types.Add<MagnetCollider>();
            types.Add<WheelTrails>();
            types.Add<VFXSettings>();
          },
      .played =
          [](Container& container, Scene& scene) {
            BindFromScene<Joystick>(container, scene);
            BindPlayerAnimationController(container);
          },
      .game =
          [](Container& container, Scene& scene) {
            BindFromScene<VFXSettings>(container, scene);
            BindCarUpgrader(container);
            BindCarDetailer(container);
            BindCarRenderer(container);
            BindFromScene<BladesParent>(container, scene);
            BindFromScene<MagnetCollider>(container, scene);
            BindBladeUpgradeView(container);
            BindWheelsUpgradeView(container);
            BindBladeState(container);
            BindPlayerController(container);
            BindPlayerSpeedController(container);
            BindStageProperties(container);
            BindSettings<ItemEconomySettings>(container, "items");
            BindEconomyCalculator(container);
            BindSpeedVFX(container);
            BindScreenVFX(container);
          },
  };
}
