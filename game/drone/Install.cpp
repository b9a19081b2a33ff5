#include "game/core/Feature.h"
#include "game/drone/DroneStateMachine.h"
#include "game/drone/DroneView.h"

Feature DroneFeature() {
  return {
      .game =
          [](Container& container, Scene&) {
            BindDroneView(container);
            BindDroneStateMachine(container);
          },
  };
}
