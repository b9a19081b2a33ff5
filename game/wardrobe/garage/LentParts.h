#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/level/ground/CarParts.h"

/// Parts that were found on a level, and are worn for some seconds of play: also after the next start.
class LentParts {
 public:
  virtual ~LentParts() = default;
  /// One of each type at a time.
  virtual void Lend(CarPartType type, int index) = 0;
  Event<CarPartType, int> OnEnded;  // its time is up: its type and index
};
void BindLentParts(Container& container);
