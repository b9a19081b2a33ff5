#pragma once
#include "engine/scene/ObjectTweens.h"

/// A closed box or chest before it springs open: it squeezes itself, shakes and stretches.
struct BoxShake {
  static constexpr float Seconds = 0.8f;
  /// `size`: its scale while it rests. `strength`: units.
  static Tween Of(SceneObject& box, Random& random, float size, float strength) {
    const glm::vec3 place = box.Position();
    return Tween::Sequence()
        .Append(ScaleTo(box, size * glm::vec3(1.1f, 0.9f, 1.1f), 0.25f))
        .Append(Shake(random, 0.4f, strength, 30, [&box, place](glm::vec3 off) { box.SetPosition(place + off); }))
        .Append(ScaleTo(box, size * glm::vec3(0.833f, 1.167f, 0.833f), 0.15f));
  }
};
