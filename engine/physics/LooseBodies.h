#pragma once
#include <vector>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

/// Moves hundreds of small cubes: they fly, bounce off the ground at height 0 and off solid boxes, tumble, and come to
/// rest flat. Those on the ground push each other clear.
class LooseBodies {
 public:
  void Add(Body& body) { bodies_.push_back(&body); }
  void Remove(Body& body) { std::erase(bodies_, &body); }
  /// `solids`: what stands in their way, the vehicle included, with its speed.
  struct Obstacle {
    TurnedBox box;
    float reach;
    glm::vec3 velocity;
  };
  void Step(glm::vec3 gravity, const std::vector<Obstacle>& obstacles);
  const std::vector<Body*>& All() const { return bodies_; }

 private:
  void PushApart();
  static glm::vec3 PushFrom(Body& neighbour, const Body& body);
  std::vector<Body*> bodies_;
  std::vector<std::pair<std::uint64_t, Body*>> cells_;  // those on the ground, by place
};
