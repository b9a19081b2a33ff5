#pragma once
#include "engine/ui/Graphics.h"
#include "engine/view/Particles.h"

/// What stands in the scenes of sand and snow.
class SandLevelReferenceHolder final : public Component {
 public:
  Ref<SceneObject> lootCollectPoint;  // on the vehicle
  Ref<SceneObject> tank;              // the layers of what was sucked in lie in it
  Ref<Particles> diamondVfx, coinVfx;
  Ref<SceneObject> popups;              // lie over the world, below the display
  Ref<Label> gemCounter, chestCounter;  // found so far
  OptionalRef<Particles> weather;
  FIELDS(lootCollectPoint, tank, diamondVfx, coinVfx, popups, gemCounter, chestCounter, weather)
};
