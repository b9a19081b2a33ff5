#pragma once
#include "game/basics/core/BoosterType.h"

/// What boosters do to the vehicle now. Who starts, sells or lists them needs the BoostersController.
class ActiveBoosters {
 public:
  virtual ~ActiveBoosters() = default;

  /// Running now, or owned for good.
  virtual bool CheckActiveBooster(BoosterType type) const = 0;
  virtual bool CheckIAPActiveBooster(BoosterType type) const = 0;

  /// The same for what a booster does: others that do it too count as well.
  virtual bool CheckActiveEffect(BoosterType effect) const = 0;
  virtual bool CheckOwnedEffect(BoosterType effect) const = 0;
};
