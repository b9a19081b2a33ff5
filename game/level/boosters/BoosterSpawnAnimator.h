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
  /// It shrinks, is gone and leaves sparks of this colour.
  virtual void Destroy(SceneObject& object, Colour sparks) = 0;
};
void BindBoosterSpawnAnimator(Container& container);
