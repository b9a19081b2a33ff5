#pragma once
#include "engine/compose/Container.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/Particles.h"
#include "game/basics/core/BoosterType.h"
#include "game/basics/core/CallbacksComponent.h"

/// A booster that lies on the level.
class BoosterPickup final : public Component {
 public:
  Ref<CallbacksComponent> touch;  // its object is on while the booster can be touched
  Ref<MeshRenderer> model, glow;
  Ref<Particles> glitter;
  FIELDS(touch, model, glow, glitter)

  BoosterType type{};
};

/// While the level is worked through, boosters drop behind the vehicle. Driving over one offers it; whether it is taken
/// or not, it is gone afterwards.
class BoostersInLevelController {
 public:
  virtual ~BoostersInLevelController() = default;
  virtual void CreateTimeBoosterFromCar(BoosterType type) = 0;
  /// On the way from the island to the field, without a fall. `offset`: units from the end of the bridge.
  virtual void CreateTimeBoosterInStartPoint(BoosterType type, glm::vec3 offset) = 0;
};
void BindBoostersInLevelController(Container& container);
