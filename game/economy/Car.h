#pragma once
#include <vector>

#include "engine/content/Fields.h"
#include "engine/physics/Body.h"

/// Turns with the vehicle's speed.
class WheelsRotator final : public Component {
 public:
  bool mirrored = false;  // stands on the other side and so turns the other way
  FIELDS(mirrored)
  /// About its own x axis, degrees.
  void Rotate(float speed);
};

/// The player's vehicle: where its parts are. Its object carries the body that moves it.
class Car final : public Component {
 public:
  Ref<SceneObject> bodiesParent;  // leans with speed and turns
  Ref<SceneObject> spawnPoint;    // the camera follows it
  std::vector<Ref<WheelsRotator>> wheelsRotators;
  FIELDS(bodiesParent, spawnPoint, wheelsRotators)

  Body& GetBody() const { return *Object().Get<Body>(); }
};
