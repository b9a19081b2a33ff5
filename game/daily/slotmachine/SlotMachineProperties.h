#pragma once
#include "game/basics/core/Properties.h"

/// What the slot machine keeps of the player.
class SlotMachineProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Moment, SlotMachineLastSpinTime, "SlotMachineLastSpinTime");
  PROPERTY(Day, SlotMachineLastFreeSpinTime, "SlotMachineLastFreeSpinTime");
  PROPERTY(Int, SlotMachineSpinsLeft, "SlotMachineSpinLeft", 4);
  PROPERTY(Int, SlotMachineSpinsCount, "SlotMachineSpinCount");
  PROPERTY(Int, SlotMachineRewardSpinsCount, "SlotMachineRewardSpinCount");
};
