#pragma once
#include "engine/compose/Container.h"

/// Fills the vehicle's tank with what its vacuum takes: a layer for each colour, slower the fuller it is.
class SandLevelSandCollector {
 public:
  virtual ~SandLevelSandCollector() = default;
  virtual bool IsFull() const = 0;
  virtual bool IsEmpty() const = 0;
};
void BindSandLevelSandCollector(Container& container);
