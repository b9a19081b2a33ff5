#include "engine/base/Easing.h"

#include <cmath>
#include <numbers>

namespace {

constexpr float Overshoot = 1.70158f;  // about 10 % beyond the end

float OutBounceShare(float t) {
  constexpr float steepness = 7.5625f;
  constexpr float width = 2.75f;
  if (t < 1 / width) return steepness * t * t;
  if (t < 2 / width) {
    t -= 1.5f / width;
    return steepness * t * t + 0.75f;
  }
  if (t < 2.5f / width) {
    t -= 2.25f / width;
    return steepness * t * t + 0.9375f;
  }
  t -= 2.625f / width;
  return steepness * t * t + 0.984375f;
}

/// Every family is written once, as it speeds up.
float In(Easing family, float t) {
  switch (family) {
    case Easing::InSine:
      return 1 - std::cos(t * std::numbers::pi_v<float> / 2);
    case Easing::InQuad:
      return t * t;
    case Easing::InCubic:
      return t * t * t;
    case Easing::InQuart:
      return t * t * t * t;
    case Easing::InExpo:
      return t <= 0 ? 0 : std::exp2(10 * t - 10);
    case Easing::InCirc:
      return 1 - std::sqrt(std::fmax(0.f, 1 - t * t));
    case Easing::InBack:
      return t * t * ((Overshoot + 1) * t - Overshoot);
    case Easing::InBounce:
      return 1 - OutBounceShare(1 - t);
    default:
      return t;
  }
}

}  // namespace

float Ease(Easing easing, float share) {
  if (easing == Easing::Linear) return share;
  const int place = static_cast<int>(easing) - 1;
  const auto family = static_cast<Easing>(1 + place / 3 * 3);
  switch (place % 3) {
    case 0:
      return In(family, share);
    case 1:
      return 1 - In(family, 1 - share);
    default:
      return share < 0.5f ? In(family, 2 * share) / 2 : 1 - In(family, 2 - 2 * share) / 2;
  }
}
