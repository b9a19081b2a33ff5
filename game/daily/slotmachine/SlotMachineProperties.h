#pragma once
#include "game/daily/machines/SpinAllowance.h"

/// What the slot machine keeps of the player.
class SlotMachineProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Moment, SlotMachineLastSpinTime, "SlotMachineLastSpinTime");
  PROPERTY(Day, SlotMachineLastFreeSpinTime, "SlotMachineLastFreeSpinTime");
  PROPERTY(Int, SlotMachineSpinsLeft, "SlotMachineSpinLeft", SpinAllowance::MaxSpins, SpinAllowance::Today);
  PROPERTY(Int, SlotMachineSpinsCount, "SlotMachineSpinCount", 0, SpinAllowance::Ever);
  PROPERTY(Int, SlotMachineRewardSpinsCount, "SlotMachineRewardSpinCount", 0, SpinAllowance::Ever);
};
