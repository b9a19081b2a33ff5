#include "game/daily/dailybonus/DailyBonusShowController.h"

#include "game/daily/dailybonus/DailyBonusProperties.h"

namespace {

constexpr int WeekDays = 7;

class DailyBonusShowControllerImpl final : public DailyBonusShowController {
 public:
  explicit DailyBonusShowControllerImpl(DailyBonusProperties& properties) : properties_(properties) {}

  bool ShouldShow() override {
    const bool isFirstDay = !properties_.DateLastDailyBonus.IsSet();
    if (!properties_.DateLastDailyBonus.IsOver()) return false;
    properties_.DateLastDailyBonus.SetToday();
    if (isFirstDay) return false;
    properties_.DayLastDailyBonus.Set(GetCurrentDay() + 1);
    return true;
  }
  int GetCurrentDay() const override { return properties_.DayLastDailyBonus(); }
  int GetCurrentWeekDay() const override { return std::max(0, GetCurrentDay()) % WeekDays; }
  int GetCurrentWeek() const override { return std::max(0, GetCurrentDay()) / WeekDays + 1; }

 private:
  DailyBonusProperties& properties_;
};

}  // namespace

void BindDailyBonusShowController(Container& container) {
  container.Single<DailyBonusShowControllerImpl>().As<DailyBonusShowController>();
}
