#pragma once
#include "engine/compose/Container.h"

/// The first round of a new player: cut, sell, collect the coins, and spend the start money on the first upgrades.
class TutorialFTUE {
 public:
  virtual ~TutorialFTUE() = default;
  virtual bool IsPassed() const = 0;
};
void BindTutorialFTUE(Container& container);
