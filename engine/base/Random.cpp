#include "engine/base/Random.h"

#include <cmath>
#include <numbers>

glm::vec3 Random::OnUnitSphere() {
  const float height = Range(-1.f, 1.f);
  const float turn = Range(0.f, 2 * std::numbers::pi_v<float>);
  const float radius = std::sqrt(1 - height * height);
  return {radius * std::cos(turn), height, radius * std::sin(turn)};
}

glm::vec3 Random::InsideUnitSphere() {
  const glm::vec3 direction = OnUnitSphere();
  return direction * std::cbrt(Value());
}

glm::quat Random::Rotation() {
  const float share = Value();
  const float first = Range(0.f, 2 * std::numbers::pi_v<float>);
  const float second = Range(0.f, 2 * std::numbers::pi_v<float>);
  const float a = std::sqrt(1 - share);
  const float b = std::sqrt(share);
  return glm::quat(b * std::cos(second), a * std::sin(first), a * std::cos(first), b * std::sin(second));
}
