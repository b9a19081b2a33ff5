#include "game/daily/dailybonus/DailyBonusShowController.h"

#include "game/basics/core/GameProperties.h"

namespace {

constexpr int WeekDays = 7;

class DailyBonusShowControllerImpl final : public DailyBonusShowController {
 public:
  DailyBonusShowControllerImpl(GameProperties& properties, Clock& clock) : properties_(properties), clock_(clock) {}

  bool ShouldShow() override {
    const DateTime today = clock_.Now().Date();
    if (today <= properties_.DateLastDailyBonus()) return false;
    properties_.DateLastDailyBonus.Set(today);
    properties_.DayLastDailyBonus.Set(GetCurrentDay() + 1);
    return true;
  }
  int GetCurrentDay() const override { return properties_.DayLastDailyBonus(); }
  int GetCurrentWeekDay() const override { return std::max(0, GetCurrentDay()) % WeekDays; }
  int GetCurrentWeek() const override { return std::max(0, GetCurrentDay()) / WeekDays + 1; }

 private:
  GameProperties& properties_;
  Clock& clock_;
};

}  // namespace

void BindDailyBonusShowController(Container& container) {
  container.Single<DailyBonusShowControllerImpl>().As<DailyBonusShowController>();
}
