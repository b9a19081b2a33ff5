#pragma once
#include <optional>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"

/// One phase: boxes, parts, and a look at all of it at the end.
class Decoration {
 public:
  virtual ~Decoration() = default;
  Event<> OnStartedEvent;
  Event<> OnFinishedEvent;
  /// Once its events are listened to.
  virtual void Begin() = 0;
  /// Where the player is to drive: to the boxes, then from frame to frame. Nothing while something happens.
  virtual std::optional<glm::vec3> NextGoal() const = 0;
};
void BindDecoration(Container& container);
