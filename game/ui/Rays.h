#pragma once
#include "engine/ui/Graphic.h"

/// Beams of light to all sides from the middle of its rectangle, as far as half its width.
class Rays final : public Graphic {
 public:
  int count = 14;
  bool fades = false;  // to nothing at their ends
  FIELDS(colour, count, fades)
  RULES(count > 2)
  void Build(SurfaceBuilder& builder, glm::vec4 area) override;
};
