#pragma once
#include "engine/compose/Container.h"

/// Loads what follows a bonus level, behind the caller's splash.
class BonusLevelWayOut {
 public:
  virtual ~BonusLevelWayOut() = default;
  /// The next place on the map, or the level from which the player came. Counts the visit.
  virtual void GoOn() = 0;
  /// This world again, for the same visit.
  virtual void GoAgain() = 0;
};
void BindBonusLevelWayOut(Container& container);
