#pragma once
#include "engine/compose/Container.h"
#include "game/tutorials/TutorialPath.h"

/// The first time that something is needed, the camera looks there.
class TutorialCameraFocus {
 public:
  virtual ~TutorialCameraFocus() = default;
  virtual void FocusOnFuel() = 0;
  virtual void HideTutorial(DestinationPriority destination) = 0;
};
/// Everybody knows the island: the camera stays with the vehicle.
void BindTutorialCameraFocus(Container& container);
