#include <gtest/gtest.h>

#include "game/basics/core/GameProperties.h"
#include "game/daily/dailybonus/DailyBonusProperties.h"
#include "game/daily/letter/WelcomeBackProperties.h"
#include "game/daily/luckyspin/LuckySpinProperties.h"
#include "game/daily/machines/SpinAllowance.h"
#include "game/daily/piggybank/PiggyBankProperties.h"
#include "game/daily/slotmachine/SlotMachineProperties.h"
#include "tests/game/core/SetTime.h"

namespace {

class DayTest : public testing::Test {
 protected:
  /// Hours of UTC since the first midnight.
  void SetClock(double hours, double zone = 0) {
    time.utc = DateTime(700'000 * DateTime::TicksPerDay, DateTime::Kind::Utc).PlusSeconds(hours * 3600);
    time.zone = zone;
  }

  SetTime& time = *new SetTime;
  Clock clock{std::unique_ptr<TimeSource>(&time)};
  SmallStore store;
  GameProperties properties{store, clock};
  LuckySpinProperties wheel{store, clock};
  SlotMachineProperties slots{store, clock};
  PiggyBankProperties piggy{store, clock};
  WelcomeBackProperties letter{store, clock};
  DailyBonusProperties bonus{store, clock};
};

TEST_F(DayTest, SettingTheClockBackAndForwardMakesNoNewDay) {
  Properties::Day& day = properties.BonusLevelDay;
  SetClock(60);
  EXPECT_TRUE(day.IsOver());
  day.SetToday();
  SetClock(30);
  EXPECT_FALSE(day.IsOver());
  day.SetToday();
  SetClock(61);
  EXPECT_FALSE(day.IsOver());
  SetClock(72);
  EXPECT_TRUE(day.IsOver());
}

TEST_F(DayTest, ADayUnderAWrongDateHoldsNobodyUp) {
  Properties::Day& day = properties.BonusLevelDay;
  SetClock(20'000);
  day.SetToday();
  SetClock(60);
  EXPECT_TRUE(day.IsOver());
  day.SetToday();
  EXPECT_FALSE(day.IsOver());
  SetClock(72);
  EXPECT_TRUE(day.IsOver());
}

TEST_F(DayTest, AMomentIsTheSameInEveryTimeZone) {
  Properties::Moment& moment = piggy.PiggyBankHours;
  SetClock(10, -11);
  EXPECT_FALSE(moment.SecondsAgo());
  moment.SetNow(3600);
  EXPECT_EQ(moment.SecondsAgo(), -3600);
  SetClock(12, 12);
  EXPECT_EQ(moment.SecondsAgo(), 3600);
}

/// Wheel, slot machine and daily bonus begin anew with the calendar's day; piggy and letter count whole days away.
TEST_F(DayTest, WhatComesBackWithADay) {
  const struct {
    const char* name;
    double hours, zone;  // the first visit is at 10 o'clock of the second day, in zone 0
    bool isNewDay;
    int daysAway;
  } cases[] = {
      {"the same day", 47.9, 0, false, 0},
      {"midnight", 48, 0, true, 0},
      {"47 hours 59 minutes", 34 + 47.98, 0, true, 1},
      {"48 hours", 34 + 48, 0, true, 2},
      {"nine days", 34 + 9 * 24, 0, true, 9},
      {"the clock went back", 3, 0, false, 0},
      {"a journey west", 57, -11, false, 0},
      {"a journey east", 36, 12, true, 0},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.name);
    store.DeleteAll();
    SetClock(34);
    const SpinAllowance::Record onWheel{wheel.LastFreeSpinTimeForLuckySpin, wheel.LastSpinTimeForLuckySpin,
                                        wheel.LuckySpinSpinsLeft, wheel.LuckySpinSpinsCount,
                                        wheel.LuckySpinRewardSpinsCount};
    const SpinAllowance::Record onSlots{slots.SlotMachineLastFreeSpinTime, slots.SlotMachineLastSpinTime,
                                        slots.SlotMachineSpinsLeft, slots.SlotMachineSpinsCount,
                                        slots.SlotMachineRewardSpinsCount};
    for (const auto& record : {onWheel, onSlots}) {
      SpinAllowance first(record, clock);
      EXPECT_TRUE(first.IsNewDay());
      for (int turn = 0; turn < 3; ++turn) first.SetSpin();
      EXPECT_EQ(record.paidSpins(), 2);
    }
    bonus.DateLastDailyBonus.SetToday();
    piggy.PiggyBankHours.SetNow();
    letter.LastEntryTimeForWelcomeBackBonus.SetNow();

    SetClock(test.hours, test.zone);
    for (const auto& record : {onWheel, onSlots}) {
      const SpinAllowance next(record, clock);
      EXPECT_EQ(next.IsNewDay(), test.isNewDay);
      EXPECT_EQ(next.SpinsLeft(), test.isNewDay ? 4 : 1);
    }
    EXPECT_EQ(bonus.DateLastDailyBonus.IsOver(), test.isNewDay);
    EXPECT_EQ(piggy.PiggyBankHours.DaysAgo(), test.daysAway);
    EXPECT_EQ(letter.LastEntryTimeForWelcomeBackBonus.DaysAgo(), test.daysAway);
  }
}

}  // namespace
