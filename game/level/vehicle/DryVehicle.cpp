#include "game/level/vehicle/DryVehicle.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>

#include "game/level/field/FieldKind.h"

namespace {

constexpr float Nose = 0.9f;  // units from the vehicle's middle to that of its round front ...
constexpr float Stop = 1.4f;  // ... and from there to what stops it
// Feelers to each side, in degrees from straight on. The outer ones only push sideways, so that a lane just wide enough
// for the vehicle lets it through.
constexpr float Ahead[] = {0, 25}, Aside[] = {50, 75};
constexpr float Beside = 0.3f;                    // units within a part
constexpr int Directions = 16;                    // in which it looks for the way out ...
constexpr float OutStep = 0.6f, FarthestOut = 6;  // ... in steps, units

glm::vec2 Flat(glm::vec3 place) {
  return {place.x, place.z};
}

/// Away from what stands before the vehicle, or nothing.
glm::vec3 AwayFromFront(const LevelMapGenerator& level, const Body& vehicle) {
  const glm::vec3 ahead = vehicle.Rotation() * glm::vec3(0, 0, 1), right(ahead.z, 0, -ahead.x);
  const glm::vec3 nose = vehicle.Position() + ahead * Nose;
  glm::vec3 away(0);
  const auto feel = [&](float degrees, bool pushesBack) {
    const float along = std::cos(glm::radians(degrees)), aside = std::sin(glm::radians(degrees));
    for (const float side : {-aside, aside}) {
      if (IsInTheWay(level, nose + (ahead * along + right * side) * Stop))
        away -= right * side + ahead * (pushesBack ? along : 0.f);
    }
  };
  for (const float degrees : Ahead) feel(degrees, true);
  for (const float degrees : Aside) feel(degrees, false);
  return away;
}

/// To the nearest open ground.
glm::vec3 WayOut(const LevelMapGenerator& level, glm::vec3 place) {
  for (float distance = OutStep; distance < FarthestOut; distance += OutStep) {
    glm::vec3 out(0);
    for (int i = 0; i < Directions; ++i) {
      const float angle = 2 * glm::pi<float>() * static_cast<float>(i) / Directions;
      const glm::vec3 way(std::sin(angle), 0, std::cos(angle));
      if (!IsInTheWay(level, place + way * distance)) out += way;
    }
    if (glm::length(out) > 0.01f) return out;
  }
  return glm::vec3(0);
}

}  // namespace

bool IsInTheWay(const LevelMapGenerator& level, glm::vec3 place) {
  const glm::vec2 at = Flat(place), nearest = Flat(level.NearestPlace(place));
  if (at.y < nearest.y) return false;
  const float away = glm::distance(at, nearest);
  return level.Kind().StandsAt(away > 0 ? nearest + (nearest - at) * (Beside / away) : nearest);
}

glm::vec3 WayOfDryVehicle(const LevelMapGenerator& level, const Body& vehicle, glm::vec3 velocity) {
  const bool isWithin = IsInTheWay(level, vehicle.Position());
  const glm::vec3 away = isWithin ? WayOut(level, vehicle.Position()) : AwayFromFront(level, vehicle);
  const float strength = glm::length(away);
  if (strength < 0.01f) return velocity;
  return velocity - away * (std::min(0.f, glm::dot(velocity, away)) / (strength * strength));
}
