#pragma once
#include "engine/compose/Container.h"
#include "engine/view/ViewSystem.h"

/// Cubes that have just been cut: they fly off, tumble, shrink and are gone, with a few chips of their colour. Pure
/// show: the level no longer knows them.
class FlyingCubes {
 public:
  virtual ~FlyingCubes() = default;
  /// Speed in units a second, spin in degrees a second about the axes of the world. When many are in the air already,
  /// only some of the next ones fly.
  virtual void Fly(const Material& look, glm::vec3 position, glm::vec3 speed, glm::vec3 spin) = 0;
  virtual void Chips(Colour colour, glm::vec3 position, glm::vec3 speed, int count) = 0;
};
void BindFlyingCubes(Container& container);
