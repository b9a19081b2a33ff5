#include "game/basics/core/Feature.h"
#include "game/level/ground/BoostersSettings.h"
#include "game/level/ground/Car.h"
#include "game/level/ground/CarLook.h"

Feature GroundFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<Car>();
            types.Add<CarLook>();
          },
      .played = [](Container& container, Scene& scene) { BindFromScene<Car>(container, scene); },
      .game =
          [](Container& container, Scene&) {
            BindCarProxy(container);
            BindSettings<BoostersSettings>(container, "boosters");
          },
  };
}
