#pragma once
#include "engine/compose/Container.h"

/// The vehicle's magnet: its reach follows its upgrades.
class MagnetEffect {
 public:
  virtual ~MagnetEffect() = default;
  virtual void SetOn(bool isOn) = 0;
};
void BindMagnetEffect(Container& container);
