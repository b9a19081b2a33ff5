#pragma once
#include "engine/base/Clock.h"
#include "engine/content/Fields.h"
#include "engine/scene/SceneObject.h"

/// The arrow: hops over the roof of the building that a spot belongs to.
class TutorialArrow final : public Component {
 public:
  explicit TutorialArrow(Clock& clock) : clock_(clock) {}
  float height = 6;      // of its tip over the ground, units
  float hop = 0.6f;      // units
  float seconds = 0.5f;  // up, and as long down
  FIELDS(height, hop, seconds)
  RULES(seconds > 0)

  void ShowOver(glm::vec3 place);
  void OnUpdate() override;

 private:
  Clock& clock_;
  glm::vec3 place_{0};
};
