#include "engine/content/Content.h"
#include "game/basics/core/Feature.h"
#include "game/level/fuel/FuelStation.h"
#include "game/level/fuel/FuelTank.h"
#include "game/level/fuel/RefuelingOffer.h"

Feature FuelFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<FuelStationCollider>();
            types.Add<FuelSpray>();
            types.Add<RefuelingScreenReferenceHolder>();
            types.Add<RefuelingButtonReferenceHolder>();
            types.Add<InfinityFuelPopupReferenceHolder>();
          },
      .game =
          [](Container& container, Scene& scene) {
            BindFromScene<RefuelingScreenReferenceHolder>(container, scene);
            BindFromScene<RefuelingButtonReferenceHolder>(container, scene);
            BindFromScene<InfinityFuelPopupReferenceHolder>(container, scene);
            BindFuelTankCapacityView(container);
            BindFuelTankCapacityController(container);
            BindFuelStationController(container);
            BindFromScene<FuelStationCollider>(container, scene);
            BindRefuelingScreenController(container);
            BindInfinityFuelPopupController(container);
            BindRefuelingButtonView(container);
            BindRefuelingButtonController(container);
          },
  };
}
