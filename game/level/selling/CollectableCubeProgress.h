#pragma once
#include <unordered_set>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"

/// The level's collectable cubes: gathered, sold, and lying about. The stars follow the sold ones.
class CollectableCubeProgress {
 public:
  virtual ~CollectableCubeProgress() = default;
  Event<int> OnCollectedCubeCount;
  Event<int> OnSoldCubeCount;
  Event<> OnAllCubesCountSet;
  virtual int CollectedCubeCount() const = 0;
  virtual std::unordered_set<SceneObject*>& CollectableCubes() = 0;
  virtual int SoldCubeCount() const = 0;
  virtual int AllCollectableCubeCount() const = 0;
  virtual void CubesCollected(int count) = 0;
  virtual void SetAllCollectableCubesCount(int allCount) = 0;
};
void BindCollectableCubeProgress(Container& container);
