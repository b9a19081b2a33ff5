#pragma once
#include "robot/Play.h"

/// Drives in a bonus world as a practised player does: decides twice a second and reacts a little late.
class BonusHand {
 public:
  explicit BonusHand(Play& play) : play_(play) {}
  virtual ~BonusHand() = default;

  /// A whole visit, without ads, until it leads back.
  virtual void PlayVisit() = 0;

 protected:
  /// Direction of the stick, radians from z towards x, after `direction`.
  virtual float Decide(float direction) = 0;

  bool IsPlaying() const;
  void Go(float direction, double seconds);
  /// Until the level is won or the time is up. `buysTime`: for ads or tickets, until it has to give up. Returns the
  /// seconds that it has driven.
  double DriveOn(bool buysTime);
  /// Once the button has come.
  void Press(const char* button);

  Play& play_;

 private:
  float direction_ = 0;
};
