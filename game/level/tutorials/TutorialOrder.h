#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// Guides the player through something once in the life of an installation.
class Tutorial {
 public:
  virtual ~Tutorial() = default;
  Event<> OnTutorialEnded;   // also when there was nothing to show after all
  virtual void Start() = 0;  // its turn has come
};

/// Lets one tutorial at a time guide the player.
class TutorialOrder {
 public:
  virtual ~TutorialOrder() = default;
  /// Starts the tutorial now, or when its turn comes. The engine's one waits for nobody but the one that runs.
  virtual void TryShow(Tutorial& tutorial) = 0;
};
void BindTutorialOrder(Container& container);
