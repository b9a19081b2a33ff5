#pragma once
#include "engine/compose/Container.h"

/// Boosters that were bought for good run from the start of the scene, and from the purchase on.
class OwnedBoosters {
 public:
  virtual ~OwnedBoosters() = default;
};
void BindOwnedBoosters(Container& container);
