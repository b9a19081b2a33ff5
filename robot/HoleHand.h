#pragma once
#include "robot/BonusHand.h"

/// Plays the world of the black hole: looks two seconds ahead.
class HoleHand final : public BonusHand {
 public:
  using BonusHand::BonusHand;

  void PlayVisit() override;

  /// Goes on with the level until all cubes are gone or the time is up. `buysTime`: for ads or tickets, as often as it
  /// takes. Returns the seconds that it has driven.
  double Swallow(bool buysTime = false);
  /// Afterwards: drives to the crystal until the reward is offered.
  void TakeCrystal();

 private:
  float Decide(float direction) override;
};
