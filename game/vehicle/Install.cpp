#include "engine/content/Content.h"
#include "engine/ui/Controls.h"
#include "game/core/Feature.h"
#include "game/vehicle/BladeState.h"
#include "game/vehicle/BladeView.h"
#include "game/vehicle/Car.h"
#include "game/vehicle/CarDetailer.h"
#include "game/vehicle/CarUpgrader.h"
#include "game/vehicle/MagnetCollider.h"
#include "game/vehicle/PlayerController.h"
#include "game/vehicle/SpeedEffects.h"
#include "game/vehicle/StageProperties.h"
#include "game/vehicle/WheelTrails.h"
#include "game/vehicle/WheelsView.h"

Feature VehicleFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<BladesParent>();
            types.Add<GenericCollider>();
            types.Add<Car>();
            types.Add<CarLook>();
            types.Add<CallbacksComponent>();
            types.Add<MagnetCollider>();
            types.Add<WheelTrails>();
            types.Add<VFXSettings>();
          },
      .game =
          [](Container& container, Scene& scene) {
            BindFromScene<VFXSettings>(container, scene);
            BindFromScene<Car>(container, scene);
            BindCarProxy(container);
            BindCarUpgrader(container);
            BindCarDetailer(container);
            BindFromScene<BladesParent>(container, scene);
            BindFromScene<MagnetCollider>(container, scene);
            BindBladeUpgradeView(container);
            BindWheelsUpgradeView(container);
            BindBladeState(container);
            BindPlayerController(container);
            BindPlayerSpeedController(container);
            BindPlayerAnimationController(container);
            BindStageProperties(container);
            BindSpeedVFX(container);
            BindScreenVFX(container);
            BindFromScene<Joystick>(container, scene);
          },
  };
}
