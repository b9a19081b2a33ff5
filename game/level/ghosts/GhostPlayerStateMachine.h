#pragma once
#include "engine/compose/Container.h"
#include "game/level/ghosts/GhostPlayerController.h"

enum class GhostPlayerStateType {
  MoveNextPalette,
  ClearingPalette,
  MoveToFirstPalette,
  MoveToHome,
  MoveToSendCubes,
  MoveToShip,
  Off,
  Home,
  MoveToUpgrade,
  MoveToCarShop,
  MoveToGarage,
  MoveToDailyMission,  // nothing leads there yet
  Spawn,
};

/// The life of one ghost: it works the field, brings home what it seems to have, calls at the island's buildings,
/// leaves by the ship, and comes back as somebody else.
class GhostPlayerStateMachine {
 public:
  virtual ~GhostPlayerStateMachine() = default;
  /// One state a frame at most.
  virtual void Tick() = 0;
  virtual void Stop() = 0;
  virtual GhostPlayerStateType State() const = 0;
};
/// Offers Factory<GhostPlayerStateMachine, GhostPlayerController&>.
void BindGhostPlayerStateMachine(Container& container);
