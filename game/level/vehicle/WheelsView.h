#pragma once
#include "engine/compose/Container.h"

namespace UpgradeConverter {
/// The wheel set that a level shows, wherever the vehicle is seen.
constexpr int WheelsLevelToArrayIndex(int wheelsLevel) {
  return wheelsLevel / 2 + 1;
}
}  // namespace UpgradeConverter

/// The wheels of the vehicle: every second level has a set of its own.
class WheelsUpgradeView {
 public:
  virtual ~WheelsUpgradeView() = default;
  virtual void SetWheels(int wheelsLevel) = 0;
  virtual void SetWheelsWithAnimation(int wheelsLevel) = 0;
  /// For upgrades that change nothing to be seen.
  virtual void ShrinkAndSwell() = 0;
};
void BindWheelsUpgradeView(Container& container);
