#include "game/basics/core/Feature.h"
#include "game/level/sand/SandField.h"
#include "game/level/sand/SandMechanic.h"
#include "game/level/sand/SandMesh.h"
#include "game/level/sand/SandSuckDevice.h"
#include "game/level/sand/SandVacuum.h"

Feature SandFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<SandMechanicSettings>();
            types.Add<SandSuckTool>();
            types.Add<SandLevelProceduralMeshComponent>();
            types.Add<SandLevelVacuumSettings>();
          },
      .game = [](Container& container, Scene&) { BindSandField(container); },
  };
}
