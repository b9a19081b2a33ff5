#pragma once
#include "engine/view/MeshRenderer.h"
#include "engine/view/Particles.h"
#include "game/basics/core/CallbacksComponent.h"

/// The sphere round the vehicle that gathers whatever lies in it. Its object is switched on while a booster lends it.
class MagnetCollider final : public CallbacksComponent {
 public:
  Ref<MeshRenderer> waves;  // 1 in radius
  Ref<Particles> pull;
  FIELDS(waves, pull)
};
