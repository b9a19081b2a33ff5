#include "game/basics/core/Feature.h"
#include "game/level/drone/DroneStateMachine.h"
#include "game/level/drone/DroneView.h"

Feature DroneFeature() {
  return {
      .game =
          [](Container& container, Scene&) {
            BindDroneView(container);
            BindDroneStateMachine(container);
          },
  };
}
