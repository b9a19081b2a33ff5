#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Graphics.h"
#include "engine/view/Particles.h"
#include "game/basics/core/CutLevel.h"

/// Effects that services set off.
class VFXSettings final : public Component {
 public:
  Ref<Particles> carSmokeParticles, carBlackSmokeParticles, carUpgradeParticleSystems;
  Ref<Particles> speedLines;  // behind a vehicle that a booster makes faster
  Ref<Image> redScreenImage;  // its own opacity is where a blink begins
  FIELDS(carSmokeParticles, carBlackSmokeParticles, carUpgradeParticleSystems, speedLines, redScreenImage)
};

/// What the whole screen does when the tank is empty.
class ScreenVFX {
 public:
  virtual ~ScreenVFX() = default;
  /// It blinks once; not again while it does.
  virtual void ShowRedScreen() = 0;
  virtual void ShakeCam() = 0;
};
void BindScreenVFX(Container& container);

/// Tells a cut that is too hard: the vehicle shakes and smokes.
class SpeedVFX {
 public:
  virtual ~SpeedVFX() = default;
  /// A cut that is only hard shows nothing.
  virtual void SetSpeed(CutLevel level) = 0;
};
void BindSpeedVFX(Container& container);
