#pragma once
#include "engine/compose/Container.h"

/// The little rolls that drop behind the vehicle, for what its blades have cut.
class RollCollectables {
 public:
  virtual ~RollCollectables() = default;
  /// In each physics step: drops those that so much progress has earned, some at a time.
  virtual void SpawnCollectablesRolls(int progress, int materialIndex) = 0;
  virtual int SpawnedCount() const = 0;
  /// A saved level has so many already, sold ones included.
  virtual void Restore(int spawned) = 0;
};
void BindRollCollectables(Container& container);
