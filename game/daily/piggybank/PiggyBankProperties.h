#pragma once
#include "game/basics/core/Properties.h"

/// What the piggy keeps of the player.
class PiggyBankProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Moment, PiggyBankHours, "PiggyBankHoursField");
  PROPERTY(Bool, IsFirstPiggyBankCollected, "IsFirstPiggyBankCollectedField");
  PROPERTY(Int, CubesSlicedPiggyBoosterLevel, "CubesSlicedPiggyBoosterLevelField", -1);
};
