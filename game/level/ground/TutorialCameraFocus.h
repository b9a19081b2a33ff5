#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/level/ground/TutorialPath.h"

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
