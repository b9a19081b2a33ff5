#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"
#include "game/basics/materials/InLevelObjectType.h"

/// Blocks, cubes and collectables, made once at the start of the program and lent to level after level: cutting only
/// switches on what already exists. An object that is given back twice, or that was not lent, is ignored.
class ObjectPooling {
 public:
  virtual ~ObjectPooling() = default;

  Event<SceneObject&> OnCollectableCubeCreated;

  /// The parent of the pooled objects of a kind: switched off, it hides them all.
  virtual SceneObject& ParentOf(InLevelObjectType kind) = 0;
  /// Switched off, so that it can be placed and painted first. An empty pool makes a new one.
  virtual SceneObject& AcquireObject(InLevelObjectType kind) = 0;
  /// Switched on. Without a parent it stays under the parent of its kind.
  virtual SceneObject& AcquireCollectableCube(InLevelObjectType kind, SceneObject* parent, bool spawnRigidbody,
                                              bool spawnCollider) = 0;
  /// Takes an object back; the caller has switched it off.
  virtual void AcceptAvailable(InLevelObjectType kind, SceneObject& object) = 0;
  /// Takes everything back that is still lent: the level ends.
  virtual void Reset() = 0;
  /// How many of a kind wait from now on. Gives how many of those that waited had been destroyed meanwhile.
  virtual int SetCollectableSize(InLevelObjectType kind, int size) = 0;
};
void BindObjectPooling(Container& container);
