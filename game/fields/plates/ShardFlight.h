#pragma once
#include <glm/vec2.hpp>

#include "engine/scene/Transform.h"

/// A shard on its way from the plate to where it will lie: it is thrown up, tumbles, bounces once or twice and comes to
/// rest flat. It meets nothing but what it falls on.
struct ShardFlight {
  Pose pose;
  glm::vec3 speed{0};  // units a second
  glm::vec3 spin{0};   // radians a second
  glm::vec3 half{0};   // of its box
  float age = 0;       // seconds since it was knocked off
  bool rests = false;

  /// `floor`: height of what it falls on, at its place.
  void Advance(float seconds, float gravity, float floor);
};
