#pragma once
#include <glm/vec2.hpp>

/// Uneven ground for loose bodies: they come to rest on it, slide down where it is steep, and bounce off its walls.
class LooseGround {
 public:
  virtual ~LooseGround() = default;
  /// `place` is x and z. Flat ground lies at height 0, and none is lower.
  virtual float HeightAt(glm::vec2 place) const = 0;
  /// Whether it certainly is at height 0 within `reach` of a place, along x and z: no more is asked then.
  virtual bool IsFlat(glm::vec2 /*place*/, float /*reach*/) const { return false; }
};

/// A round hole in flat ground: loose bodies tip over its rim, tumble against its wall and fall on for ever.
struct Pit {
  glm::vec2 centre{0};  // x and z
  float radius = 1;
  glm::vec2 velocity{0};  // units a second
};
