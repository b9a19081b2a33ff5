#pragma once
#include "engine/compose/Container.h"

/// What a kind of booster changes while it runs, and takes back when it ends. While the upgrade screen is open the
/// vehicle has its own strength, so that the player sees and buys real levels.
class InfinityFuelBoosterController {
 public:
  virtual ~InfinityFuelBoosterController() = default;
  virtual void ActivateBooster() = 0;
  virtual void DeactivateBooster() = 0;
};
void BindInfinityFuelBoosterController(Container& container);
