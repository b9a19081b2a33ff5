#pragma once
#include "engine/base/Clock.h"
#include "engine/content/Fields.h"
#include "engine/scene/SceneObject.h"

/// Turns its object without end: a ring while the player waits, the light behind an offer.
class Spinning final : public Component {
 public:
  explicit Spinning(Clock& clock) : clock_(clock) {}

  float speed = -300;  // degrees a second; below 0 as a clock goes
  FIELDS(speed)

  void OnUpdate() override {
    Object().SetLocalRotation(Object().LocalRotation() * FromEuler({0, 0, speed * clock_.DeltaTime()}));
  }

 private:
  Clock& clock_;
};
