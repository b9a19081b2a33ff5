#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// Entering and leaving levels.
class TravelHandler {
 public:
  virtual ~TravelHandler() = default;
  Event<int> OnChangedLevel;
  virtual bool LevelStarted() const = 0;
  /// The level index is set, its scene is about to be loaded.
  virtual void TravelCoreLevel(int levelIndex) = 0;
  /// For good: what was saved of the level goes, its counters too, and the tank is full for the next one.
  virtual void LeaveCoreLevel() = 0;
  /// Pooled objects come home, because their pools outlive the scene. What is saved stays as it is.
  virtual void Reset() = 0;
};
void BindTravelHandler(Container& container);

/// Hides what is left to be cut, until the scene ends.
class InLevelMechanic {
 public:
  virtual ~InLevelMechanic() = default;
  Event<> OnHidden;
  virtual void Hide() = 0;
};
void BindInLevelMechanic(Container& container);

class SceneObject;

/// Keeps what appears on the level during play, such as boosters, apart.
class InLevelObjectsHandler {
 public:
  virtual ~InLevelObjectsHandler() = default;
  /// Moves the object away from those that were added before.
  virtual void Add(SceneObject& object) = 0;
};
void BindInLevelObjectsHandler(Container& container);
