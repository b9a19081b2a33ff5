#pragma once
#include "engine/compose/Container.h"

/// What the player has paid for a visit to a bonus level: for the way in, for helps, more time and second tries. All of
/// it comes back if the visit is cut off.
class BonusVisitCost {
 public:
  virtual ~BonusVisitCost() = default;
  /// The player has had what was paid for, and nothing comes back from now on.
  virtual void Settle() = 0;
};
void BindBonusVisitCost(Container& container);
