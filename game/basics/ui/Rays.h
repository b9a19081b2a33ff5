#pragma once
#include "engine/base/Tween.h"
#include "engine/ui/Graphic.h"

/// Beams of light to all sides from the middle of its rectangle, as far as half its width.
class Rays final : public Graphic {
 public:
  int count = 14;
  bool fades = false;  // to nothing at their ends
  FIELDS(colour, count, fades)
  RULES(count > 2)

  /// Behind what is new: its object is switched on, grows, fades and is off again. Needs a CanvasGroup beside it.
  void Shine(Tweens& tweens);
  void Build(SurfaceBuilder& builder, glm::vec4 area) override;
};
