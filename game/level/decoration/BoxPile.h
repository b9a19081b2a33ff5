#pragma once
#include <vector>

#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"

/// The boxes on the vehicle: a pile that sways as it drives.
class BoxPile {
 public:
  virtual ~BoxPile() = default;
  /// They jump onto it, one after the other.
  virtual void Fetch(const std::vector<Ref<SceneObject>>& boxes) = 0;
  /// At once, without a way there.
  virtual void Put(SceneObject& box) = 0;
  /// Up to so many, the highest first.
  virtual std::vector<SceneObject*> GetBoxes(int count) = 0;
};
void BindBoxPile(Container& container);
