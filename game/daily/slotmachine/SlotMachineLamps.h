#pragma once
#include "engine/base/Routine.h"
#include "game/daily/machines/MachineLamps.h"

/// The lamps round the reels and round the three prizes.
class SlotMachineLampAnimation final : public Component {
 public:
  Ref<MachineLamps> machine, leftPrize, middlePrize, rightPrize;
  FIELDS(machine, leftPrize, middlePrize, rightPrize)

  /// Light runs round while the machine waits.
  void StartLampAnimation();
  /// It turns.
  void SpinAnimation();
  void OnEnable() override { StartLampAnimation(); }

 private:
  Routine PrizeAnimation();
  void LightSides(int lamp, bool lit);
  RoutineId prizes_;
};
