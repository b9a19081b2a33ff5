#pragma once
#include "engine/compose/Container.h"

enum class DroneStatus { Activated, Deactivated, WaitingDeactivated };
enum class DroneStateType { Idle, MoveToCar, MoveToShredderEmpty, MoveToShredderFull, TakingCube };

/// While its booster runs, the drone comes for the vehicle's load out on the level and takes it to the shredder. The
/// load is sold the moment it is taken; the coins fall when it arrives.
class DroneStateMachine {
 public:
  virtual ~DroneStateMachine() = default;
  virtual void StartDrone() = 0;
  /// It brings away what it carries first.
  virtual void StopDrone() = 0;
};
void BindDroneStateMachine(Container& container);
