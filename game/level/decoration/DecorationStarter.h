#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// After the third star the emptied field becomes a place: the player drives boxes to its parts.
class DecorationStarter {
 public:
  virtual ~DecorationStarter() = default;
  /// The player has begun. Stays so until the scene ends.
  virtual bool DecorationStarted() const = 0;
  /// The level can be completed: everything stands, or there was nothing to build.
  Event<> OnFinishedDecoration;
  Event<> OnStartedDecoration, OnFirstPartFinished;
  /// Once a scene.
  virtual void ShowDecoration() = 0;
};
void BindDecorationStarter(Container& container);
