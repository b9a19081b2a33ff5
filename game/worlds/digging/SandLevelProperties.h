#pragma once
#include "game/basics/core/Properties.h"

/// What the worlds to dig in keep of the player.
class SandLevelProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Bool, SandIsFirstBonus, "SandIsFirstBonusField");
  PROPERTY(Int, SandCurrentLevel, "SandCurrentLevelField", 0, Levels);
};
