#pragma once
#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"
#include "game/level/field/LevelStateHandler.h"

/// Splits blocks of cubes under the blades into four smaller ones, down to single cubes.
class PaletteHandler {
 public:
  virtual ~PaletteHandler() = default;
  /// Four blocks of 1,024 cubes in place of one of 4,096, which the caller destroys.
  virtual void Change4096On1024(SceneObject& block) = 0;
  virtual void Change4096On1024(const LevelObjectProperties& record) = 0;
};
void BindPaletteHandler(Container& container);
