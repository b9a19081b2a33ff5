#pragma once
#include <optional>

#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"
#include "game/showroom/calendars/DayTimer.h"
#include "game/showroom/kit/Kit.h"
#include "game/showroom/kit/ScreenProperties.h"

namespace Kit {

/// Which of five days in turn it is. Missed days are not counted.
class FiveDayCounter {
 public:
  static constexpr int FinishDayNumber = 4;

  FiveDayCounter(ScreenProperties& properties, DayTimer& timer) : properties_(properties), timer_(timer) {}
  FiveDayCounter(const FiveDayCounter&) = delete;

  /// The one whose bonus waits, from 0 on: one each day of the calendar, but not on the player's first one.
  std::optional<int> FindNewDay();
  /// Its bonus is collected, even if midnight has passed since.
  void Complete();
  /// That waits or comes next.
  int Next() const { return std::clamp(properties_.DailyBonusCurrentDay(), 0, FinishDayNumber); }

 private:
  ScreenProperties& properties_;
  DayTimer& timer_;
  std::int64_t found_ = 0;
};

/// settings/kitFiveDays.xml
struct FiveDaysSettings {
  std::vector<int> diamondReward;  // gems for all days but the last one
  FIELDS(diamondReward)
  RULES(diamondReward.size() == FiveDayCounter::FinishDayNumber)
};

/// One of the days. Template: kit/fiveDay.
class DayPanelView final : public Component {
 public:
  Ref<SceneObject> defaultSkin, currentSkin, completedSkin;
  Ref<Label> title;
  FIELDS(defaultSkin, currentSkin, completedSkin, title)
  void Show(bool isCurrent, bool isCompleted) const;
};

class FiveDaysReferenceHolder final : public Component {
 public:
  std::vector<Ref<DayPanelView>> progressDays;
  Ref<SceneObject> diamondRewardPanel, finalRewardPanel;
  Ref<Label> diamondReward;
  Ref<Button> claimButton;
  FIELDS(progressDays, diamondRewardPanel, finalRewardPanel, diamondReward, claimButton)
  RULES(progressDays.size() == FiveDayCounter::FinishDayNumber + 1)
};

/// Gems on four days, a chest on the fifth.
void InstallFiveDays(Container& container, SceneObject& screen);

}  // namespace Kit
