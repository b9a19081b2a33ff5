#include <chrono>

#include "game/showroom/calendars/Month.h"

namespace Kit {
namespace {

/// From 1 on.
int DayOfYear(DateTime now) {
  const std::chrono::sys_days day{std::chrono::days((now.Ticks() - DateTime::UnixEpochTicks) / DateTime::TicksPerDay)};
  const std::chrono::year_month_day date{day};
  return static_cast<int>((day - std::chrono::sys_days{date.year() / 1 / 1}).count()) + 1;
}

}  // namespace

bool DailyBonusTimeRegister::IsNewDay() {
  found_ = DayOfYear(clock_.Now());
  if (properties_.DailyBonusMonthFirstLaunchDay() == -1) properties_.DailyBonusMonthFirstLaunchDay.Set(found_);
  if (configuration_.skipShowForFirstDay && found_ == properties_.DailyBonusMonthFirstLaunchDay()) return false;
  return found_ != properties_.DailyBonusMonthLastDayOfYear();
}

int MonthDays::Current() const {
  return std::clamp(properties_.DailyBonusMonthCompletedDaysCount(), 0,
                    static_cast<int>(configuration_.days.size()) - 1);
}

MonthDays::Collected MonthDays::Collect() {
  Collected collected{Current(), {}};
  const int next = collected.day + 1;
  properties_.DailyBonusMonthCompletedDaysCount.Set(next < static_cast<int>(configuration_.days.size()) ? next : 0);
  const DailyBonusDayData& data = configuration_.days[static_cast<std::size_t>(collected.day)];
  switch (data.bonusType) {
    case DailyBonusType::Diamonds:
      collected.prize = {.gems = data.value};
      break;
    case DailyBonusType::Product:
      collected.prize = ChooseProduct(data.targetGroupId);
      break;
    case DailyBonusType::Key:
      properties_.ChestRoomKeysAmount.Set(properties_.ChestRoomKeysAmount() + data.value);
      break;
    case DailyBonusType::Stars:
      properties_.ChestBoxProgress.Set(properties_.ChestBoxProgress() + data.value * configuration_.percentForAStar);
  }
  if (collected.prize) prizes_.Pay(collected.prize);
  saved_.SaveSoon();
  return collected;
}

Prize MonthDays::ChooseProduct(const std::string& targetGroupId) {
  std::vector<const Product*> all, target;
  for (const std::string& group : configuration_.productsGroupId) {
    for (const Product& product : products_.Products()) {
      if (product.groupId != group || products_.IsBought(product)) continue;
      all.push_back(&product);
      if (group == targetGroupId) target.push_back(&product);
    }
  }
  const auto& list = target.empty() ? all : target;
  if (list.empty()) return {.gems = configuration_.gemsInstead};
  return {list[static_cast<std::size_t>(random_.Range(0, static_cast<int>(list.size())))]};
}

}  // namespace Kit
