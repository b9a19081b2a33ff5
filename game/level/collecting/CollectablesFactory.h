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
  virtual SceneObject& CreateCube(int materialIndex) = 0;
  /// A new one flies out of the vehicle, from a place in its space. Speed and spin are those of the world. It comes
  /// down on the level's parts or just beside them, never in the sea.
  virtual void DropCube(int materialIndex, glm::vec3 place, glm::vec3 speed, glm::vec3 spin) = 0;
};
void BindCollectablesFactory(Container& container);
