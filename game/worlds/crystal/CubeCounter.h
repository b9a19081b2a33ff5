#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// Counts what the hole has swallowed. What falls in while the level doesn't run counts when it runs again.
class CrystalLevelCubeCounter {
 public:
  virtual ~CrystalLevelCubeCounter() = default;
  Event<int> OnCubeCountChanged;  // sizes of the cubes that have been swallowed
  Event<> OnAllCubesCollected;    // once: fewer than 5 % are left
  Event<> OnCrystalCollected;
};
void BindCrystalLevelCubeCounter(Container& container);
