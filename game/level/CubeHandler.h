#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// Cuts single cubes: every fifth becomes a collectable, the others fly off.
class CubeHandler {
 public:
  virtual ~CubeHandler() = default;
  /// The strength of the cube that was cut.
  Event<int> OnCubeCutPowerEvent;
  /// Cubes cut since the scene began.
  Event<int> OnCubeCutCountEvent;
};
void BindCubeHandler(Container& container);
