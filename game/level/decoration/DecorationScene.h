#pragma once
#include <optional>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"

/// The place that is built on the level. Its first part comes alone and brings the ground; then the frames of all
/// others appear.
class DecorationScene {
 public:
  virtual ~DecorationScene() = default;
  Event<> OnFinishedEvent;
  Event<> OnFirstPartFinished;         // just now, not in an earlier run
  virtual int BoxesCount() const = 0;  // that it takes in all
  virtual SceneObject& DecorationObject() const = 0;
  /// Anew, or as far as it was.
  virtual void StartDecoration() = 0;
  virtual void LoadState() = 0;
  /// The next frame that waits for boxes.
  virtual std::optional<glm::vec3> NextFrame() const = 0;
};
void BindDecorationScene(Container& container);
