#pragma once
#include "game/daily/machines/SpinAllowance.h"

/// What the wheel keeps of the player.
class LuckySpinProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Moment, LastSpinTimeForLuckySpin, "LastSpinTimeForLuckySpin");
  PROPERTY(Day, LastFreeSpinTimeForLuckySpin, "LastFreeSpinTimeForLuckySpin");
  PROPERTY(Int, LuckySpinSpinsLeft, "SpinCountLuckySpinLeft", SpinAllowance::MaxSpins, SpinAllowance::Today);
  PROPERTY(Int, LuckySpinSpinsCount, "SpinCountLuckySpinCount", 0, SpinAllowance::Ever);
  PROPERTY(Int, LuckySpinRewardSpinsCount, "SpinCountLuckyRewardSpinCount", 0, SpinAllowance::Ever);
};
