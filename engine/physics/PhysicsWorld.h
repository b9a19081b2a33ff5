#pragma once
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <memory>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Runner.h"

class ComponentTypes;

/// Uneven ground for loose bodies: they come to rest on it, slide down where it is steep, and bounce off its walls.
class LooseGround {
 public:
  virtual ~LooseGround() = default;
  /// `place` is x and z. Flat ground lies at height 0, and none is lower.
  virtual float HeightAt(glm::vec2 place) const = 0;
  /// Whether it certainly is at height 0 within `reach` of a place, along x and z: no more is asked then.
  virtual bool IsFlat(glm::vec2 /*place*/, float /*reach*/) const { return false; }
};

/// A round hole in flat ground: loose bodies tip over its rim, tumble against its wall and fall on for ever.
struct Pit {
  glm::vec2 centre{0};  // x and z
  float radius = 1;
  glm::vec2 velocity{0};  // units a second
};

/// Bodies and contacts of the active scene, in steps of 0.02 s.
///
/// Contacts of a step are collected first and raised afterwards, ordered by the moving one and then by place, never by
/// age. One whose collider has meanwhile been switched off, destroyed or used anew is dropped. Staying is reported in
/// each step, for sleeping bodies too; switching off or destroying reports the exit. Something switched on inside a
/// trigger is entered in the next step.
class PhysicsWorld : public FrameSystem {
 public:
  static constexpr float StepSeconds = 0.02f;
  static constexpr int LayerCount = 32;
  static constexpr float FastestSpin = 7;  // radians a second

  glm::vec3 gravity{0, -20, 0};  // units a second, squared

  /// Whether two layers meet at all. May change during play; all do at first.
  virtual void SetLayersMeet(int a, int b, bool meet) = 0;

  /// Null: all of it is flat.
  virtual void SetGround(const LooseGround* ground) = 0;
  /// Somewhere: what lay there follows.
  virtual void GroundSank() = 0;
  /// Null: there is none. Whoever moves it does so in each step. It ends with the scene.
  virtual void SetPit(const Pit* pit) = 0;

  // ---- for colliders and bodies
  virtual void Add(Collider& collider) = 0;
  virtual void Remove(Collider& collider) = 0;
  virtual void Add(Body& body) = 0;
  virtual void Remove(Body& body) = 0;
};

std::unique_ptr<PhysicsWorld> MakePhysicsWorld(Clock& clock);
void AddPhysicsComponents(ComponentTypes& types);
