#pragma once
#include "game/basics/core/Properties.h"

/// How far each upgrade line is.
class UpgradeProperties final : public Properties {
 public:
  using Properties::Properties;

  static constexpr PropertyRange Upgrades{0, 999'999};  // of lines without an end: a few for each level

  PROPERTY(Int, EconomyVersion, "EconomyVersionField");
  PROPERTY(Int, BladeUpgradeLevel, "BladeUpgradeLevel", 0, {0, 72});
  PROPERTY(Int, EngineUpgradeLevel, "EngineUpgradeLevel", 0, Upgrades);
  PROPERTY(Int, ExhaustUpgradeLevel, "ExhaustUpgradeLevel", 0, Upgrades);
  PROPERTY(Int, FuelUpgradeLevel, "FuelUpgradeLevel", 0, Upgrades);
  PROPERTY(Int, TransmissionUpgradeLevel, "TransmissionUpgradeLevel", 0, Upgrades);
  PROPERTY(Int, MagnetBoosterUpgradeLevel, "MagnetBoosterUpgradeLevel", 0, {0, 80});
  PROPERTY(Int, DroneBoosterUpgradeLevel, "DroneBoosterUpgradeLevel", 0, {0, 40});
  PROPERTY(Int, BladeUpgradeLevelBeforeBooster, "BladeUpgradeLevelBeforeBooster", -1);
  PROPERTY(Int, TrunkCapacityLevelBeforeBooster, "TrunkCapacityLevelBeforeBooster", -1);
  PROPERTY(Int, MaxSpeedLevelBeforeBooster, "MaxSpeedLevelBeforeBooster", -1);
};
