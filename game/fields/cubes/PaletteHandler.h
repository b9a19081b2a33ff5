#pragma once
#include <glm/vec3.hpp>

#include "engine/compose/Container.h"
#include "game/basics/materials/InLevelObjectType.h"

/// Splits blocks of cubes under the blades into four smaller ones, down to single cubes.
class PaletteHandler {
 public:
  virtual ~PaletteHandler() = default;
  /// Stands a block or a single cube on the field.
  virtual void Place(InLevelObjectType kind, glm::vec3 middle, int materialIndex) = 0;
  /// Four blocks of 1,024 cubes in place of one of 4,096: blades split no larger ones.
  virtual void Change4096On1024(glm::vec3 middle, int materialIndex) = 0;
};
void BindPaletteHandler(Container& container);
