#pragma once
#include <functional>

#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Mesh.h"

/// How the player is given something on a level: it falls out behind the vehicle in small leaps, and bursts when it has
/// been taken.
class BoosterSpawnAnimator {
 public:
  virtual ~BoosterSpawnAnimator() = default;
  /// To a place inside the level's walls, away from the vehicle and from what lies there already.
  virtual void Drop(SceneObject& object, std::function<void()> onLanding) = 0;
  /// The same in its turn: one falls at a time, only while the player cuts, and never while the vehicle stands on
  /// something that has fallen. Until then the object is off.
  virtual void Spawn(SceneObject& object, std::function<void()> onLanding) = 0;
  /// It shrinks, is gone and leaves sparks of this colour. Not for one that still waits for its turn.
  virtual void Destroy(SceneObject& object, Colour sparks, std::function<void()> onGone = nullptr) = 0;
};
void BindBoosterSpawnAnimator(Container& container);
