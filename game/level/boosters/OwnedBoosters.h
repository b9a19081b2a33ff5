#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/basics/core/BoosterType.h"

/// Boosters that were bought for good run from the start of the scene, and from the purchase on.
class OwnedBoosters {
 public:
  virtual ~OwnedBoosters() = default;
  /// Just now, each of them; those of earlier days are not told again.
  Event<BoosterType> OnBought;
};
void BindOwnedBoosters(Container& container);
