#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// Makes the built level the one that the player left, or breaks up the blocks of a fresh one.
class LevelRestoration {
 public:
  virtual ~LevelRestoration() = default;
  /// A saved level stands again.
  Event<> OnLevelRestoredEvent;
};
void BindLevelRestoration(Container& container);
