#pragma once
#include <glm/vec3.hpp>

#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"

/// Shows that the shredder earns: gold chips, and labels with a sum that rise over it. A label says nothing of what was
/// truly paid unless it is given its sum.
class DollarHandler {
 public:
  virtual ~DollarHandler() = default;
  /// Chips at the place, and a label beside the shredder. No label appears while all 128 are in the air.
  virtual void CreateDollarWithParticles(glm::vec3 position) = 0;
  virtual void PlayParticles(glm::vec3 position) = 0;
  virtual void CreateDollar(const SceneObject& place) = 0;
  virtual void CreateDollar(glm::vec3 position, int sum) = 0;
};
void BindDollarHandler(Container& container);
