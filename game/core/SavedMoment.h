#pragma once
#include <algorithm>

#include "engine/base/DateTime.h"

/// How long something still takes that began at a saved date: free spins, offers, the next gift. A clock that was set
/// back never makes the wait longer than it is at its start.
class SavedMoment {
 public:
  SavedMoment(DateTime began, double seconds) : began_(began), seconds_(seconds) {}
  double SecondsLeft(DateTime now) const { return std::clamp(seconds_ - now.SecondsSince(began_), 0., seconds_); }
  bool IsOver(DateTime now) const { return SecondsLeft(now) <= 0; }

 private:
  DateTime began_;
  double seconds_;
};
