#pragma once
#include <optional>

#include "engine/compose/Container.h"
#include "game/level/ground/CarParts.h"

/// The vehicle on the garage's turntable. A finger turns it.
class GarageCarController {
 public:
  virtual ~GarageCarController() = default;
  /// On the player's wheels, the way it always looks at first.
  virtual void Show() = 0;
  /// `scale`: it shrinks, changes while it is smallest, and swells.
  virtual void ShowBody(int index, bool scale) = 0;
  virtual void ShowPart(CarPartType type, std::optional<int> index, bool scale) = 0;
  /// Light behind what is new.
  virtual void BuyAnimation() = 0;
};
void BindGarageCarController(Container& container);
