#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// Makes the built level the one that the player left, or lets a fresh one begin.
class LevelRestoration {
 public:
  virtual ~LevelRestoration() = default;
  /// A saved level stands again.
  Event<> OnLevelRestoredEvent;
  /// Just before it on levels of these kinds, with the number of collectables that lie about.
  Event<int> OnSandLevelRestored;
  Event<int> OnScrapingLevelRestored;
};
void BindLevelRestoration(Container& container);
