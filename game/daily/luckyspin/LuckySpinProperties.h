#pragma once
#include "game/basics/core/Properties.h"

/// What the wheel keeps of the player.
class LuckySpinProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Moment, LastSpinTimeForLuckySpin, "LastSpinTimeForLuckySpin");
  PROPERTY(Day, LastFreeSpinTimeForLuckySpin, "LastFreeSpinTimeForLuckySpin");
  PROPERTY(Int, LuckySpinSpinsLeft, "SpinCountLuckySpinLeft", 4);
  PROPERTY(Int, LuckySpinSpinsCount, "SpinCountLuckySpinCount");
  PROPERTY(Int, LuckySpinRewardSpinsCount, "SpinCountLuckyRewardSpinCount");
};
