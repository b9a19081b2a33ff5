#pragma once
#include <vector>

#include "robot/Play.h"

/// Plays the world of the black hole as a practised player does: decides twice a second, looks two seconds ahead, and
/// reacts a little late.
class HoleHand {
 public:
  explicit HoleHand(Play& play) : play_(play) {}

  /// Whether the player is in that world.
  bool IsThere() const;
  /// A whole visit, without ads, back to where it leads.
  void PlayVisit();

  /// Goes on with the level until all cubes are gone or the time is up. `buysTime`: for ads or tickets, as often as it
  /// takes. Returns the seconds that it has driven.
  double Swallow(bool buysTime = false);
  /// Afterwards: drives to the crystal until the reward is offered.
  void TakeCrystal();

 private:
  struct Heap {
    glm::vec2 place{0};
    float cubes = 0;
  };
  struct Ride {
    glm::vec2 place{0};
    float heading = 0;  // radians from z towards x
    float speed = 0;
  };
  std::vector<Heap> Heaps() const;
  Ride Vehicle() const;
  /// Direction of the stick, radians.
  float Decide(const std::vector<Heap>& heaps) const;
  void Go(float direction, double seconds);
  bool IsPlaying() const;

  Play& play_;
  float direction_ = 0;
};
