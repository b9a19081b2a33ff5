#include "engine/scene/Transform.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>

Pose Combine(const Pose& parent, const Pose& local) {
  if (IsPlain(parent)) return local;
  return {parent.position + parent.rotation * (parent.scale * local.position), parent.rotation * local.rotation,
          parent.scale * local.scale};
}

Pose Inside(const Pose& parent, const Pose& world) {
  if (IsPlain(parent)) return world;
  const auto divide = [](float value, float by) { return by == 0 ? 0 : value / by; };
  const glm::quat back = glm::inverse(parent.rotation);
  const glm::vec3 offset = back * (world.position - parent.position);
  const glm::vec3 scale = parent.scale;
  return {{divide(offset.x, scale.x), divide(offset.y, scale.y), divide(offset.z, scale.z)},
          back * world.rotation,
          {divide(world.scale.x, scale.x), divide(world.scale.y, scale.y), divide(world.scale.z, scale.z)}};
}

glm::quat FromEuler(glm::vec3 degrees) {
  const glm::vec3 angle = glm::radians(degrees);
  return glm::angleAxis(angle.y, glm::vec3(0, 1, 0)) * glm::angleAxis(angle.x, glm::vec3(1, 0, 0)) *
         glm::angleAxis(angle.z, glm::vec3(0, 0, 1));
}

glm::vec3 ToEuler(glm::quat rotation) {
  const glm::mat3 m = glm::mat3_cast(rotation);
  const float sine = std::clamp(-m[2][1], -1.f, 1.f);
  glm::vec3 angle;
  angle.x = std::asin(sine);
  if (std::abs(sine) < 0.99999f) {
    angle.y = std::atan2(m[2][0], m[2][2]);
    angle.z = std::atan2(m[0][1], m[1][1]);
  } else {  // looking straight up or down: turn and roll are the same, so there is no roll
    angle.y = std::atan2(-m[0][2], m[0][0]);
    angle.z = 0;
  }
  angle = glm::degrees(angle);
  for (int i = 0; i < 3; ++i) {
    if (angle[i] < 0) angle[i] += 360;
  }
  return angle;
}

glm::quat LookRotation(glm::vec3 forward, glm::vec3 up) {
  const glm::vec3 z = glm::normalize(forward);
  glm::vec3 x = glm::cross(up, z);
  if (glm::dot(x, x) < 1e-10f) x = glm::cross(glm::vec3(0, 0, z.y > 0 ? -1 : 1), z);
  x = glm::normalize(x);
  return glm::quat_cast(glm::mat3(x, glm::cross(z, x), z));
}

float AngleBetween(glm::quat a, glm::quat b) {
  const float alike = std::min(std::abs(glm::dot(a, b)), 1.f);
  return alike > 0.999999f ? 0 : glm::degrees(2 * std::acos(alike));
}

glm::quat RotateTowards(glm::quat from, glm::quat to, float maxDegrees) {
  const float angle = AngleBetween(from, to);
  return angle == 0 ? to : glm::slerp(from, to, std::min(1.f, maxDegrees / angle));
}

glm::quat Blend(glm::quat from, glm::quat to, float share) {
  if (glm::dot(from, to) < 0) to = -to;
  return glm::normalize(from * (1 - share) + to * share);
}

float SignedAngle(glm::vec3 from, glm::vec3 to, glm::vec3 axis) {
  const float lengths = std::sqrt(glm::dot(from, from) * glm::dot(to, to));
  if (lengths < 1e-15f) return 0;
  const float angle = glm::degrees(std::acos(std::clamp(glm::dot(from, to) / lengths, -1.f, 1.f)));
  return glm::dot(axis, glm::cross(from, to)) < 0 ? -angle : angle;
}

glm::vec3 MoveTowards(glm::vec3 from, glm::vec3 to, float maxDistance) {
  const glm::vec3 way = to - from;
  const float distance = glm::length(way);
  return distance <= maxDistance || distance == 0 ? to : from + way * (maxDistance / distance);
}
