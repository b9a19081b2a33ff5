#pragma once
#include <cstdint>
#include <glm/vec3.hpp>

#include "engine/content/Fields.h"
#include "engine/scene/Component.h"

class Body;
class PhysicsWorld;

/// A shape that meets others. Its object's place counts, not its scale: what is scaled for show still meets the same.
///
/// A trigger only reports: it stands on the flat grid, which compares heights too, and meets other triggers, bodies and
/// solid shapes. A solid shape without a body stands still; with a body on its object or above, it moves with that.
/// All contacts reach the components of the collider's object, and of its body's object.
class Collider : public Component {
 public:
  bool isTrigger = false;

  /// How often it has been switched on: tells one use of a pooled object from the next.
  std::uint32_t Uses() const { return uses_; }
  /// The body that moves it, or null.
  Body* GetBody() const { return body_; }

  struct Box {
    glm::vec3 min{0};
    glm::vec3 max{0};
  };
  virtual Box WorldBounds() const = 0;

 protected:
  explicit Collider(PhysicsWorld& world) : world_(world) {}
  PhysicsWorld& world_;

 private:
  friend class PhysicsWorld;
  std::uint32_t uses_ = 0;
  Body* body_ = nullptr;
};

class BoxCollider final : public Collider {
 public:
  explicit BoxCollider(PhysicsWorld& world) : Collider(world) {}
  glm::vec3 centre{0};  // from the object
  glm::vec3 size{1};
  FIELDS(isTrigger, centre, size)
  RULES(size.x > 0 && size.y > 0 && size.z > 0)

  /// For changes during play.
  void SetShape(glm::vec3 centre, glm::vec3 size);
  Box WorldBounds() const override;
  void OnEnable() override;
  void OnDisable() override;
};

class SphereCollider final : public Collider {
 public:
  explicit SphereCollider(PhysicsWorld& world) : Collider(world) {}
  glm::vec3 centre{0};
  float radius = 0.5f;
  FIELDS(isTrigger, centre, radius)
  RULES(radius > 0)

  void SetShape(glm::vec3 centre, float radius);
  Box WorldBounds() const override;
  void OnEnable() override;
  void OnDisable() override;
};
