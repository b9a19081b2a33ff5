#pragma once
#include "game/basics/core/Properties.h"

/// What the daily bonus keeps of the player.
class DailyBonusProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Day, DateLastDailyBonus, "DateLastDailyBonus");
  PROPERTY(Int, DayLastDailyBonus, "DayLastDailyBonus", -1, {-1, 99'999});
};
