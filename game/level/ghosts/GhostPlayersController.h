#pragma once
#include <vector>

#include "engine/compose/Container.h"
#include "game/level/ghosts/GhostPlayerStateMachine.h"

/// See-through drivers with names and flags, as if others played along. Players don't get them: only the program's
/// option `ghosts` brings them.
class GhostPlayersController {
 public:
  virtual ~GhostPlayersController() = default;
  /// Once a scene: as many as RemoteConfig.BotsCount says, or up to two less.
  virtual void CreateBots() = 0;
  /// No others come in this scene.
  virtual void DestroyBots() = 0;

  struct Ghost {
    std::unique_ptr<GhostPlayerController> controller;
    std::unique_ptr<GhostPlayerStateMachine> life;
  };
  virtual const std::vector<Ghost>& Ghosts() const = 0;
};
void BindGhostPlayersController(Container& container);
