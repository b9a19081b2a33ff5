#include "game/core/Feature.h"
#include "game/sand/SandField.h"
#include "game/sand/SandMechanic.h"
#include "game/sand/SandSuckDevice.h"

Feature SandFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<SandMechanicSettings>();
            types.Add<SandSuckTool>();
          },
      .game = [](Container& container, Scene&) { BindSandField(container); },
  };
}
