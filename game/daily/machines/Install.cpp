#include "game/basics/core/Feature.h"
#include "game/daily/machines/MachineLamps.h"
#include "game/daily/machines/MachineScreen.h"

/// What the games of chance share.
Feature MachinesFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<MachineLamps>();
            types.Add<MachineReferenceHolder>();
          },
  };
}
