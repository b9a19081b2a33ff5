#include "engine/content/Content.h"
#include "game/basics/core/Feature.h"
#include "game/level/ghosts/GhostPlayerController.h"
#include "game/level/ghosts/GhostPlayerMap.h"
#include "game/level/ghosts/GhostPlayerStateMachine.h"
#include "game/level/ghosts/GhostPlayerUpdater.h"
#include "game/level/ghosts/GhostPlayersController.h"

Feature GhostsFeature() {
  return {
      .components = [](ComponentTypes& types) { types.Add<GhostPlayerCar>(); },
      .game =
          [](Container& container, Scene&) {
            BindSettings<GhostPlayerSettings>(container, "ghosts");
            BindGhostPlayerMapCreator(container);
            BindGhostPlayerUpdater(container);
            BindFakeUserNicks(container);
            BindGhostPlayerController(container);
            BindGhostPlayerStateMachine(container);
            BindGhostPlayersController(container);
          },
  };
}
