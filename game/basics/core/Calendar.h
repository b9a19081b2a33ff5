#pragma once
#include "engine/compose/Container.h"

/// What happens once a day, or after some hours. The names are keys of saved dates.
enum class NewDaysEnum { BonusLevelDayField, PiggyBankHoursField };

class NewDayManager {
 public:
  virtual ~NewDayManager() = default;
  /// True until it has been used today, by the local calendar.
  virtual bool IsNewDay(NewDaysEnum purpose) const = 0;
  virtual void NewDayUtilized(NewDaysEnum purpose) = 0;
  /// Since HoursSpentUtilized; 0 when it never was.
  virtual float HoursSpent(NewDaysEnum purpose) const = 0;
  virtual void HoursSpentUtilized(NewDaysEnum purpose) = 0;
};
void BindNewDayManager(Container& container);

/// Whether the program runs for the first time since it was installed.
class FirstSessionController {
 public:
  virtual ~FirstSessionController() = default;
  virtual bool IsFirstSession() const = 0;
};
void BindFirstSessionController(Container& container);
