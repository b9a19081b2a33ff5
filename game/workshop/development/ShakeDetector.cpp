#include "game/workshop/development/ShakeDetector.h"

#include <glm/geometric.hpp>

namespace {
constexpr float FramesToFollow = 60;
constexpr float Strength = 2;  // g off the usual
constexpr int FramesBetween = 30;
}  // namespace

bool ShakeDetector::Feel(glm::vec3 acceleration) {
  if (!usual_) usual_ = acceleration;
  *usual_ += (acceleration - *usual_) / FramesToFollow;
  if (++frames_ < FramesBetween || glm::distance(acceleration, *usual_) < Strength) return false;
  frames_ = 0;
  return true;
}
