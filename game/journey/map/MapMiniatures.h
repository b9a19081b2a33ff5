#pragma once
#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"

/// The small models behind the buttons of the map's places.
class MapMiniatures {
 public:
  virtual ~MapMiniatures() = default;
  /// What kind of level or bonus waits at a place.
  virtual SceneObject& LoadMiniature(int position, SceneObject& parent) = 0;
  /// What was built on a level that has been passed; null: nothing.
  virtual SceneObject* TryGetDecorationMiniature(int levelIndex, SceneObject& parent) = 0;
};
void BindMapMiniatures(Container& container);
