#pragma once
#include "engine/compose/Container.h"

/// Leaves the level for another place of the map.
class MapGameScenesLoader {
 public:
  virtual ~MapGameScenesLoader() = default;
  /// The place's position among all. The record has the player there from now on, and its scene is loaded; after a
  /// bonus place the level behind it follows.
  virtual void LoadLevelScene(int position) = 0;
};
void BindMapGameScenesLoader(Container& container);
