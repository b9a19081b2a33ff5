#pragma once
#include "game/basics/core/Properties.h"

/// What the black hole's world keeps of the player.
class CrystalLevelProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Bool, IsFirstBonus, "IsFirstBonus");
  PROPERTY(Bool, IsFirstBoosterScreenShown, "IsFirstBonusLevelBoosterScreenShown");
  PROPERTY(Bool, IsFirstTimer, "IsFirstBonusLevelTimer");
  PROPERTY(Int, CurrentLevel, "CurrentLevelBonusLevel", 0, Levels);
};
