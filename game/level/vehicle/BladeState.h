#pragma once
#include "engine/compose/Container.h"

/// Without fuel the blades are lifted: they cut nothing, but still gather.
class BladeState {
 public:
  virtual ~BladeState() = default;
};
void BindBladeState(Container& container);
