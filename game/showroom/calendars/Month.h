#pragma once
#include "engine/base/Random.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Layouts.h"
#include "game/showroom/chests/OpeningChest.h"
#include "game/showroom/kit/DarkBackground.h"
#include "game/showroom/kit/Kit.h"

namespace Kit {

enum class DailyBonusType { Diamonds = 0, Product = 1, Key = 2, Stars = 3 };

struct DailyBonusDayData {
  DailyBonusType bonusType = DailyBonusType::Diamonds;
  int value = 0;              // gems, keys or stars
  std::string targetGroupId;  // of products; the others follow when the player has all of these
  FIELDS(bonusType, value, targetGroupId)
  RULES((bonusType == DailyBonusType::Product) != (value > 0))
};

/// settings/kitMonth.xml
struct DailyBonusMonthConfiguration {
  bool skipShowForFirstDay = true;
  std::vector<std::string> productsGroupId;  // of which products are given
  int gemsInstead = 0;                       // when the player has them all
  int percentForAStar = 1;                   // by which the next chest box is nearer
  std::vector<DailyBonusDayData> days;
  FIELDS(skipShowForFirstDay, productsGroupId, gemsInstead, percentForAStar, days)
  RULES(gemsInstead > 0, percentForAStar > 0, !days.empty())
};

/// Whether the calendar is due: once a day.
class DailyBonusTimeRegister {
 public:
  DailyBonusTimeRegister(DailyBonusMonthConfiguration& configuration, ScreenProperties& properties, Clock& clock)
      : configuration_(configuration), properties_(properties), clock_(clock) {}
  DailyBonusTimeRegister(const DailyBonusTimeRegister&) = delete;

  bool IsNewDay();
  /// The day's bonus is collected, even if midnight has passed since.
  void RegisterNewDay() { properties_.DailyBonusMonthLastDayOfYear.Set(found_); }

 private:
  DailyBonusMonthConfiguration& configuration_;
  ScreenProperties& properties_;
  Clock& clock_;
  int found_ = 0;  // of the year
};

/// How far the player has come with the days of the month, and what they give.
class MonthDays {
 public:
  MonthDays(DailyBonusMonthConfiguration& configuration, ScreenProperties& properties, SavedData& saved,
            ProductsContainer& products, Prizes& prizes, Random& random)
      : configuration_(configuration),
        properties_(properties),
        saved_(saved),
        products_(products),
        prizes_(prizes),
        random_(random) {}
  MonthDays(const MonthDays&) = delete;

  /// The day to collect next, from 0 on.
  int Current() const;

  struct Collected {
    int day = 0;
    Prize prize;  // none for keys and stars
  };
  /// The player has what the current day gives. After the last one the month begins anew.
  Collected Collect();

 private:
  Prize ChooseProduct(const std::string& targetGroupId);
  DailyBonusMonthConfiguration& configuration_;
  ScreenProperties& properties_;
  SavedData& saved_;
  ProductsContainer& products_;
  Prizes& prizes_;
  Random& random_;
};

/// Template: kit/monthDay.
class MonthDayView final : public Component {
 public:
  explicit MonthDayView(Tweens& tweens) : tweens_(tweens) {}

  Ref<SceneObject> best, frame, completedDayPanel;
  Ref<Label> dayNumberText, dayPrizeValueText;
  std::vector<Ref<Image>> images;  // in the order of DailyBonusType
  FIELDS(best, frame, completedDayPanel, dayNumberText, dayPrizeValueText, images)
  RULES(images.size() == 4)

  static constexpr float AppearSeconds = 0.2f;

  void Fill(std::string name, const DailyBonusDayData& data);
  void Appear();
  void SetCurrent();
  void SetCompleted(bool now);
  Image& Icon() const { return *images[static_cast<std::size_t>(type_)]; }

 private:
  Tweens& tweens_;
  DailyBonusType type_ = DailyBonusType::Diamonds;
};

class DailyBonusMonthReferenceHolder final : public Component {
 public:
  Ref<SceneObject> dayliBonus;
  Ref<GridLayout> gridPanel;
  Ref<Button> claimButton, rewardButton, noThanksButton;
  Ref<SceneObject> noAdsStatusBar;
  Ref<DarkBackground> darkBackground;  // of the chest
  Ref<SceneObject> dailyRewardPopup;
  Ref<OpeningChest> dailyRewardPopupChest;
  Ref<Button> dailyRewardPopupClaimButton;
  FIELDS(dayliBonus, gridPanel, claimButton, rewardButton, noThanksButton, noAdsStatusBar, darkBackground,
         dailyRewardPopup, dailyRewardPopupChest, dailyRewardPopupClaimButton)
};

/// A month of bonuses, one a day, and more of them for ads.
void InstallMonth(Container& container, SceneObject& screen);

}  // namespace Kit
