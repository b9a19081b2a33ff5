#pragma once
#include "game/basics/core/Properties.h"

/// What boosters keep of the player: their time, and which have been met.
class BoostersProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Text, BoostersTimeData, "BoostersTimeData");
  PROPERTY(Bool, IsFirstCapacityBooster, "IsFirstCapacityBooster");
  PROPERTY(Bool, IsFirstMagnetBooster, "IsFirstMagnetBooster");
  PROPERTY(Bool, IsFirstMaxWidthBooster, "IsFirstMaxWidthBooster");
  PROPERTY(Bool, IsFirstSellBooster, "IsFirstSellBooster");
  PROPERTY(Bool, IsFirstMaxUpgradeBooster, "IsFirstMaxUpgradeBooster");
  PROPERTY(Bool, IsFirstMaxSpeedBooster, "IsFirstMaxSpeedBooster");
  PROPERTY(Bool, IsFirstDroneBooster, "IsFirstDroneBooster");
  PROPERTY(Bool, IsFirstInfinityFuel, "IsFirstInfinityFuel");
  PROPERTY(Bool, IsFirstMaxPower, "IsFirstMaxPower");
  PROPERTY(Bool, IsFirstAllBoosters, "IsFirstAllBoosters");
};
