#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// The body that the vehicle wears: GameProperties.BodyIndex chooses it when the scene starts.
class CarUpgrader {
 public:
  virtual ~CarUpgrader() = default;
  /// Before the body changes: whoever sits in the old one moves over.
  Event<int> OnTryToPutModelOnCar;
  /// Puts another body on while the vehicle is smallest. Which one is kept is the caller's business.
  virtual void ChangeBody(int newBodyIndex, int oldBodyIndex) = 0;
};
void BindCarUpgrader(Container& container);
