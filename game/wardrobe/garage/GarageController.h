#pragma once
#include <optional>

#include "engine/compose/Container.h"
#include "engine/ui/Rect.h"
#include "game/level/ground/CarParts.h"

/// The garage's arches and pipes: tried on, bought, worn.
class GarageController {
 public:
  virtual ~GarageController() = default;
  /// The garage closes: its cells go, and what was only tried on is forgotten.
  virtual void Hide() = 0;
  /// Makes the cells of a row when it is seen for the first time.
  virtual void FillRow(CarPartType type, CarPartCostType costType, SceneObject& row) = 0;
  /// What is worn is back on the turntable.
  virtual void ResetParts() = 0;
  /// The kind of the part that is worn, if any.
  virtual std::optional<CarPartCostType> SelectedCost(CarPartType type) const = 0;
  /// Its cell; null while its row has not been seen.
  virtual Rect* SelectedCell(CarPartType type) const = 0;
};
void BindGarageController(Container& container);
