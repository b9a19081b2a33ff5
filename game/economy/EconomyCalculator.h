#pragma once
#include "engine/compose/Container.h"

/// The trunk: how many cubes it takes, and the grid in which they are stacked.
class EconomyCalculator {
 public:
  virtual ~EconomyCalculator() = default;
  static constexpr int AmountOfCubesX = 3;
  static constexpr int AmountOfCubesZ = 3;
  /// Whole layers that lie in it now.
  virtual int AmountOfCubesY() const = 0;
  virtual int TrunkCapacity() const = 0;
};
void BindEconomyCalculator(Container& container);
