#pragma once
#include <cstdint>
#include <unordered_map>
#include <unordered_set>

#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"

class CollectablesFactory {
 public:
  virtual ~CollectablesFactory() = default;
  /// Ids of collectables that have been gathered.
  virtual std::unordered_set<std::uint64_t>& CollectedCubesInstanceIds() = 0;
  /// When each was made, in seconds of real time since the program started.
  virtual std::unordered_map<std::uint64_t, double>& CollectableCubeAvailability() = 0;
  virtual SceneObject& CreateCube(int power) = 0;
};
void BindCollectablesFactory(Container& container);
