#pragma once
#include "engine/compose/Container.h"

/// Tries out other triggers for the blades. They last until the blades change.
class BladeColliderResizer {
 public:
  virtual ~BladeColliderResizer() = default;
  /// A little further ahead of the vehicle.
  virtual void UpdateLenght() = 0;
  /// As wide as the blades that run now, and half a unit more for each part.
  virtual void UpdateWide(int countParts) = 0;
};
void BindBladeColliderResizer(Container& container);
