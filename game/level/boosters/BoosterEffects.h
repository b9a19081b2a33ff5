#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/basics/core/BoosterType.h"

/// What boosters change on the vehicle and its helpers. A change lasts as long as any booster asks for it, running or
/// owned, in whatever order they end. While the upgrade screen is open the vehicle has its own strength, so that the
/// player sees and buys real levels; only what is owned for good stays.
class BoosterEffects {
 public:
  virtual ~BoosterEffects() = default;
  /// The best blades are on, or off again: whatever stands in for them on other kinds of fields follows.
  Event<bool> OnMaxBladeBoosterActivated;
  virtual bool IsOn(BoosterType effect) const = 0;
};
void BindBoosterEffects(Container& container);
