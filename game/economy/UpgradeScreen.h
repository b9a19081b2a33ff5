#pragma once
#include "engine/compose/Container.h"

/// Opens when the vehicle has been parked on the lift.
class UpgradeScreenController {
 public:
  virtual ~UpgradeScreenController() = default;
};
/// Nothing can be bought yet: the vehicle may drive on as soon as it stands.
void BindUpgradeScreenController(Container& container);
