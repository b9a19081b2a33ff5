#pragma once
#include <functional>

#include "engine/base/Clock.h"
#include "game/basics/core/RoutineHosts.h"

/// Seconds that run down before the player's eyes, in game time: rings, bars, numbers. One runs at a time.
class Countdown {
 public:
  Countdown(WaitingView& waiting, Clock& clock) : waiting_(waiting), clock_(clock) {}

  /// `show` gets the seconds that are left, in each frame from all of them to 0. Then `end` runs, unless it was
  /// stopped. It stands still while `holds` says so.
  void Start(float seconds, std::function<void(float left)> show, std::function<void()> end,
             std::function<bool()> holds = nullptr);
  void Stop() { waiting_.StopRoutine(routine_); }

 private:
  Routine Run();

  WaitingView& waiting_;
  Clock& clock_;
  float left_ = 0;
  std::function<void(float)> show_;
  std::function<void()> end_;
  std::function<bool()> holds_;
  RoutineId routine_;
};
