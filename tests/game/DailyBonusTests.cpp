#include <set>

#include "game/daily/dailybonus/DailyBonusProperties.h"
#include "game/daily/dailybonus/DailyBonusRewardController.h"
#include "game/daily/dailybonus/DailyBonusScreen.h"
#include "game/daily/dailybonus/DailyBonusShowController.h"
#include "game/level/income/LevelEconomy.h"
#include "game/wardrobe/garage/GarageDatabase.h"
#include "tests/game/PlayFixture.h"
#include "tests/game/core/SetTime.h"

namespace {

TEST(DailyBonus, ComesAtMostOnceACalendarDay) {
  struct Start {
    double hours;  // of UTC since the first midnight
    double zone;
    bool shows;
    int day;
  };
  const struct {
    const char* name;
    std::vector<Start> starts;
  } cases[] = {
      {"the first day gives nothing", {{8, 0, false, -1}, {23.9, 0, false, -1}, {24, 0, true, 0}}},
      {"the same day", {{8, 0, false, -1}, {32, 0, true, 0}, {32.1, 0, false, 0}, {47.9, 0, false, 0}}},
      {"midnight", {{8, 0, false, -1}, {47.9, 0, true, 0}, {48, 0, true, 1}, {72, 0, true, 2}}},
      {"missed days are not paid", {{8, 0, false, -1}, {32, 0, true, 0}, {300, 0, true, 1}, {301, 0, false, 1}}},
      {"the clock goes back a day",
       {{200, 0, false, -1}, {224, 0, true, 0}, {210, 0, false, 0}, {239, 0, false, 0}, {240, 0, true, 1}}},
      {"the clock was far ahead",
       {{8, 0, false, -1}, {20'000, 0, true, 0}, {33, 0, true, 1}, {34, 0, false, 1}, {60, 0, true, 2}}},
      {"a journey west",
       {{8, 0, false, -1},
        {32, 0, true, 0},
        {33, -1, false, 0},
        {34, -11, false, 0},
        {58.9, -11, false, 0},
        {59, -11, true, 1}}},
      {"a journey east",
       {{8, 0, false, -1},
        {32, 0, true, 0},
        {33, 1, false, 0},
        {35, 12, false, 0},
        {36, 12, true, 1},
        {37, 0, false, 1},
        {48, 0, false, 1},
        {72, 0, true, 2}}},
      {"half round the world and back",
       {{8, 13, false, -1}, {12, 13, true, 0}, {13, -11, false, 0}, {36, 13, true, 1}, {40, -11, false, 1}}},
      {"before the first bonus", {{23, 0, false, -1}, {23.5, -8, false, -1}, {24, 2, true, 0}}},
  };
  for (const auto& test : cases) {
    auto source = std::make_unique<SetTime>();
    SetTime& time = *source;
    Clock clock(std::move(source));
    SmallStore store;
    for (const Start& start : test.starts) {
      SCOPED_TRACE(fmt::format("{}, after {} hours", test.name, start.hours));
      time.utc = DateTime(700'000 * DateTime::TicksPerDay, DateTime::Kind::Utc).PlusSeconds(start.hours * 3600);
      time.zone = start.zone;
      DailyBonusProperties properties(store, clock);
      Container container("test");
      container.Instance(properties);
      BindDailyBonusShowController(container);
      container.Start();
      auto& days = container.Get<DailyBonusShowController>();
      EXPECT_EQ(days.ShouldShow(), start.shows);
      EXPECT_FALSE(days.ShouldShow());
      EXPECT_EQ(days.GetCurrentDay(), start.day);
    }
  }
}

/// Plays the first level on the day that follows so many days with a bonus.
class DailyBonusTest : public PlayTest {
 protected:
  void BeginDay(int counted) {
    Begin();
    Get<DailyBonusProperties>().DayLastDailyBonus.Set(counted - 1);
    const DateTime yesterday = program->GetClock().Now().PlusSeconds(-86'400);
    Get<KeyValueStore>().SetLong("DateLastDailyBonus", yesterday.DayToBinary());
    play->Pause();
    Begin();
    EXPECT_TRUE(Get<DailyBonusScreenController>().IsShown());
  }
  void Press(const std::string& button) {
    play->Until([&] { return program->Ui().Find(button) && program->Ui().Find(button)->IsActiveInScene(); }, 10,
                button);
    play->Seconds(0.4);
    play->Tap(button);
  }
  void End() {
    play->Until([this] { return !Get<DailyBonusScreenController>().IsShown(); }, 12, "the end of the bonus");
  }
};

TEST_F(DailyBonusTest, EveryDayGivesWhatItShows) {
  const struct {
    int counted;
    double gems;
    int parts;  // arches and pipes
    double booster;
    double incomeShare;
    std::vector<const char*> presses;
  } cases[] = {
      {0, 5, 0, 0, 0, {"DailyBonus/Popup/Collect"}},
      {3, 0, 0, 180, 0.3, {"DailyBonus/Popup/Collect", "Opened/Collect"}},
      {5, 3, 0, 180, 0.3, {"DailyBonus/Popup/Collect", "Opened/Collect"}},
      {6, 3, 1, 0, 0.3, {"DailyBonus/Popup/Collect"}},
      {7, 6 + 5, 1, 180, 0, {"Opened/Collect", "DailyBonus/Popup/Collect"}},
      {29, 75, 0, 300, 1.5, {"Opened/Collect", "DailyBonus/Popup/Collect"}},     // and a body
      {69, 30 + 30, 2, 180, 3, {"Opened/Collect", "DailyBonus/Popup/Collect"}},  // two different parts
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.counted);
    std::filesystem::remove_all(data.Path());
    BeginDay(test.counted);
    const float income = Get<LevelIncomeCalculator>().GetLevelIncome();
    std::set<std::pair<CarPartType, int>> parts;
    Subscriptions subscriptions;
    subscriptions.On(Get<GarageDatabase>().OnAcquired,
                     [&](CarPartType type, int index) { parts.emplace(type, index); });
    for (const char* button : test.presses) Press(button);
    End();
    EXPECT_EQ(Value("DiamondAmount"), test.gems);
    EXPECT_EQ(std::ssize(parts), test.parts);
    EXPECT_NEAR(Value("MoneyAmount"), test.incomeShare * static_cast<double>(income), 100);
    EXPECT_NEAR(Value("boosters.seconds"), test.booster, 1);
  }
}

TEST_F(DailyBonusTest, WhatADayBringsArrivesOnceWhateverIsSeenOfIt) {
  const struct {
    int counted;
    std::vector<const char*> presses;  // then the game ends
    double gems;
  } cases[] = {
      {0, {}, 5},
      {0, {"DailyBonus/Popup/Collect"}, 5},
      {5, {}, 3},  // in a chest
      {5, {"DailyBonus/Popup/Collect"}, 3},
      {7, {}, 6 + 5},  // a gift of the bar, too
      {7, {"Opened/Collect"}, 6 + 5},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(fmt::format("{} days, {} presses", test.counted, test.presses.size()));
    std::filesystem::remove_all(data.Path());
    BeginDay(test.counted);
    for (const char* button : test.presses) Press(button);
    play->Seconds(0.1);
    for (int start = 0; start < 2; ++start) {
      Begin();
      play->Seconds(0.1);
      EXPECT_FALSE(Get<DailyBonusScreenController>().IsShown());
      EXPECT_EQ(Value("DiamondAmount"), test.gems);
    }
  }
}

}  // namespace
