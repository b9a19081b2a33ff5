#pragma once
#include "engine/compose/Container.h"

/// Tells the missions what the player does on levels and on the island.
class DailyMissionsCounter {
 public:
  virtual ~DailyMissionsCounter() = default;
};
void BindDailyMissionsCounter(Container& container);

/// And what is earned, in any scene.
class DailyMissionsMoneyCounter {
 public:
  virtual ~DailyMissionsMoneyCounter() = default;
};
void BindDailyMissionsMoneyCounter(Container& container);
