#pragma once
#include "engine/compose/Container.h"

/// How full the trunk is.
class TrunkCapacityController {
 public:
  virtual ~TrunkCapacityController() = default;
  /// The infinite-capacity booster is in effect.
  virtual bool TrunkBoosterPurchased() const = 0;
  virtual void SetTrunkBoosterPurchased(bool value) = 0;
  /// Draws it anew: the capacity has changed.
  virtual void ResetSlider() = 0;
};
void BindTrunkCapacityController(Container& container);
