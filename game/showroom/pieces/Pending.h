#pragma once
#include <functional>

#include "engine/compose/Container.h"

/// Delayed actions of the common screens.
class Pending {
 public:
  virtual ~Pending() = default;
  virtual void ExecuteInSeconds(float seconds, std::function<void()> action) = 0;
  /// The action runs at once, then every so many seconds; `count` times, or without end when that is below 0.
  virtual void ExecuteLoopInSeconds(float seconds, int count, std::function<void()> action) = 0;
};
void BindPending(Container& container);
