#pragma once
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include "engine/compose/Container.h"

/// What one sees of the cubes that stand, and what lies on them. Blocks and single cubes have no look of their own: all
/// that stand on a part of the level are drawn as one surface, so it doesn't matter how far they have been split.
class FieldSkin {
 public:
  virtual ~FieldSkin() = default;
  /// A square block with so many cubes on each side, of one material. It may have stood there already.
  virtual void Stand(glm::vec3 middle, int cubes, int materialIndex) = 0;
  /// The single cube there is gone: what lay on it sinks.
  virtual void Leave(glm::vec3 middle) = 0;
  /// All are gone.
  virtual void Clear() = 0;
  /// Of what stands at this x and z.
  virtual float HeightAt(glm::vec2 place) const = 0;
  /// Whether no cube stands within `reach` of a place. It may say no at the edge of a part.
  virtual bool IsFlat(glm::vec2 place, float reach) const = 0;
};
void BindFieldSkin(Container& container);
