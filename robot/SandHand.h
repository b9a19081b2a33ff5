#pragma once
#include <vector>

#include "robot/BonusHand.h"

/// Plays the worlds of sand and snow: plans a round through all tips that look out.
class SandHand final : public BonusHand {
 public:
  using BonusHand::BonusHand;

  void PlayVisit() override;

  /// Goes on until all is found or the time is up. `buysTime`: for ads or tickets, as often as it takes. Returns the
  /// seconds that it has driven.
  double Dig(bool buysTime = false);

 private:
  float Decide(float direction) override;
  /// Looks where things still lie, and keeps the planned order of the others.
  void Look();
  /// Turns parts of the round about while that makes it shorter from here.
  void Shorten(glm::vec2 from);

  std::vector<glm::vec2> round_;
};
