#pragma once
#include "engine/compose/Container.h"

/// The collectable cubes that the vacuum throws out behind the vehicle, for the sand that it has taken.
class SandCollectables {
 public:
  virtual ~SandCollectables() = default;
  /// In each physics step: throws out what so much progress has earned, one batch at a time.
  virtual void SpawnCollectables(int progress, int materialIndex) = 0;
  virtual int SpawnedCount() const = 0;
  /// A saved level has so many already, sold ones included.
  virtual void Restore(int spawned) = 0;
};
void BindSandCollectables(Container& container);
