#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/scene/SceneObject.h"
#include "game/level/tutorials/TutorialPath.h"

/// The first time that something is needed, an arrow shows where it is, and the camera looks there and comes back. The
/// arrow stays until the vehicle has been there.
class TutorialCameraFocus {
 public:
  virtual ~TutorialCameraFocus() = default;
  virtual void FocusOnSell() = 0;
  virtual void FocusOnUpgrade() = 0;
  virtual void FocusOnFuel() = 0;
  virtual void FocusOnGarage() = 0;
  /// The player knows this place.
  virtual void HideTutorial(DestinationPriority destination) = 0;

  Event<> OnFocusStart;   // the vehicle stands still...
  Event<> OnFocusFinish;  // ...until the camera comes back to it
};
void BindTutorialCameraFocus(Container& container);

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
