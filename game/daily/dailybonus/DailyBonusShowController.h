#pragma once
#include "engine/compose/Container.h"

/// Counts the days on which the player came for the daily bonus. Days without a visit are not counted, and nothing ever
/// starts over.
class DailyBonusShowController {
 public:
  virtual ~DailyBonusShowController() = default;
  /// True once a calendar day, never on the first day of all: then a day has been counted, whether or not its bonus is
  /// taken. Another time zone makes no new day.
  virtual bool ShouldShow() = 0;
  /// From 0 on; -1 before the first.
  virtual int GetCurrentDay() const = 0;
  /// From 0 to 6.
  virtual int GetCurrentWeekDay() const = 0;
  /// From 1 on.
  virtual int GetCurrentWeek() const = 0;
};
void BindDailyBonusShowController(Container& container);
