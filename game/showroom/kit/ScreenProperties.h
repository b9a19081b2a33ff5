#pragma once
#include "game/basics/core/Properties.h"

namespace Kit {

/// What the kit's screens keep of the player. They have a level count and gems of their own.
class ScreenProperties final : public Properties {
 public:
  using Properties::Properties;

  Event<int> OnChestRoomKeysChanged;

  PROPERTY(Int, Level, "Level", 0, Levels);
  PROPERTY(Int, Amount, "Amount", 0, {0, 1'000'000'000});
  PROPERTY(Int, ChestRoomKeysAmount, "ChestRoomKeysAmount", 0, {0, 99}, &OnChestRoomKeysChanged);
  PROPERTY(Int, ChestBoxProgress, "ChestBoxProgress", 0, {0, 100});
  PROPERTY(Bool, IsRateUsClicked, "IsRateUsClicked");
  PROPERTY(Bool, IsFirstLaunch, "IsFirstLaunch");
  PROPERTY(Bool, ChestRoomFirstLaunch, "ChestRoomFirstLaunch");
  PROPERTY(Int, DailyBonusCurrentDay, "DailyBonusCurrentDay");
  PROPERTY(Text, DateStart, "DailyBonusLastDay");
  PROPERTY(Int, DailyBonusMonthLastDayOfYear, "DailyBonusMonthLastDayOfYear");
  PROPERTY(Int, DailyBonusMonthFirstLaunchDay, "DailyBonusMonthFirstLaunchDay", -1);
  PROPERTY(Int, DailyBonusMonthCompletedDaysCount, "DailyBonusMonthCompletedDaysCount", 0, {0});
};

}  // namespace Kit
