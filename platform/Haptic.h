#pragma once
#include "engine/compose/Container.h"

/// The device's vibration.
class Haptic {
 public:
  virtual ~Haptic() = default;
  virtual void LightImpact() = 0;
  virtual void MediumImpact() = 0;
  virtual void Stop() = 0;
};
/// For machines that cannot vibrate.
void BindHaptic(Container& container);
