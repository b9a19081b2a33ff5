#pragma once
#include "engine/base/Tween.h"
#include "engine/scene/SceneObject.h"

/// From the scale that the object has when the tween begins.
inline Tween ScaleTo(SceneObject& object, glm::vec3 goal, float seconds) {
  auto start = std::make_shared<glm::vec3>();
  return Tween(
             seconds, [&object, goal, start](float share) { object.SetLocalScale(glm::mix(*start, goal, share)); },
             [&object, start] { *start = object.LocalScale(); })
      .Of(object);
}
