#include <gtest/gtest.h>

#include "game/basics/core/GameProperties.h"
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
};

TEST_F(DayTest, SettingTheClockBackAndForwardMakesNoNewDay) {
  GameProperties::Day& day = properties.BonusLevelDay;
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

TEST_F(DayTest, AMomentIsTheSameInEveryTimeZone) {
  GameProperties::Moment& moment = properties.PiggyBankHours;
  SetClock(10, -11);
  EXPECT_FALSE(moment.SecondsAgo());
  moment.SetNow(3600);
  EXPECT_EQ(moment.SecondsAgo(), -3600);
  SetClock(12, 12);
  EXPECT_EQ(moment.SecondsAgo(), 3600);
}

}  // namespace
