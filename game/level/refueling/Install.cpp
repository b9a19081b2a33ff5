#include "game/basics/core/Feature.h"
#include "game/level/refueling/FuelSpray.h"
#include "game/level/refueling/FuelStation.h"
#include "game/level/refueling/RefuelingOffer.h"

Feature RefuelingFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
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
            BindFuelStationController(container);
            BindRefuelingScreenController(container);
            BindInfinityFuelPopupController(container);
            BindRefuelingButtonView(container);
            BindRefuelingButtonController(container);
          },
  };
}
