#pragma once
#include <glm/vec3.hpp>
#include <memory>
#include <vector>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Runner.h"

/// Bodies and contacts of the active scene, in steps of 0.02 s.
///
/// Contacts of a step are collected first and raised afterwards, ordered by the moving one and then by place, never by
/// age. One whose collider has meanwhile been switched off, destroyed or used anew is dropped. Staying is reported in
/// each step, for sleeping bodies too; switching off or destroying reports the exit. Something switched on inside a
/// trigger is entered in the next step.
class PhysicsWorld : public FrameSystem {
 public:
  static constexpr int LayerCount = 32;

  virtual glm::vec3 Gravity() const = 0;  // units a second, squared
  virtual void SetGravity(glm::vec3 gravity) = 0;

  /// Whether two layers meet at all. May change during play; all do at first.
  virtual void SetLayersMeet(int a, int b, bool meet) = 0;
  /// These two never meet from now on.
  virtual void Ignore(Collider& a, Collider& b) = 0;

  /// Colliders in a turned box, nearest to its centre first. `layers`: one bit a layer.
  virtual std::vector<Collider*> OverlapBox(glm::vec3 centre, glm::vec3 halfSize, glm::quat rotation, int layers) = 0;
  struct Hit {
    Collider* collider = nullptr;
    float distance = 0;
  };
  /// Nearest first.
  virtual std::vector<Hit> RayAll(glm::vec3 origin, glm::vec3 direction, float length, int layers) = 0;
};

std::unique_ptr<PhysicsWorld> MakePhysicsWorld(Clock& clock);
