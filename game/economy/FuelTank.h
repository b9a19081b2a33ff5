#pragma once
#include "engine/compose/Container.h"

/// What cutting costs.
class FuelTankCapacityController {
 public:
  virtual ~FuelTankCapacityController() = default;
  virtual bool IsFuelExist() const = 0;
  /// One cut.
  virtual void SpendFuel() = 0;
  virtual void Refueling() = 0;
};
/// A tank that never empties, as new players have it.
void BindFuelTankCapacityController(Container& container);
