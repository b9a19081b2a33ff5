#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "game/basics/ui/Screen.h"
#include "game/daily/dailybonus/DailyBonusPanels.h"

class DailyBonusReferenceHolder final : public Component {
 public:
  Ref<Label> timerText;
  Ref<Button> collectButton;
  Ref<DailyBonusMainProgressPanel> bar;
  std::vector<Ref<DailyBonusDayPanel>> days;
  FIELDS(timerText, collectButton, bar, days)
  RULES(days.size() == 7)
};

/// Comes with the first level of each day: the bar goes on by a day and opens a gift on some, then the player collects
/// what the day gives.
class DailyBonusScreenController : public Screen {};
void BindDailyBonusScreenController(Container& container);
