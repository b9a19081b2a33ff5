#include <gtest/gtest.h>

#include "game/basics/core/TextExtensions.h"

namespace {

using namespace TextExtensions;

TEST(Formats, AmountsAreShort) {
  const std::pair<float, const char*> cases[] = {
      {0, "0"},           {2.5f, "2"},        {3.5f, "4"},         {99999, "99999"}, {99999.5f, "100000"},
      {100000, "100.0K"}, {123456, "123.5K"}, {999999, "1000.0K"}, {2.5e6f, "2.5M"}, {-150000, "-150000"},
      {1e9f, "1.0B"},     {2.25e12f, "2.2T"}, {5e15f, "5.0Q"},
  };
  for (const auto& [value, text] : cases) EXPECT_EQ(KmbMaker(value), text) << value;

  EXPECT_EQ(ShortKmbMaker(2.5f), "3");
  EXPECT_EQ(ShortKmbMaker(9999), "9999");
  EXPECT_EQ(ShortKmbMaker(10000), "10.0K");
  EXPECT_EQ(ShortKmbMaker(100000), "100.0K");
  EXPECT_EQ(SuperShortKmbMaker(998.6f), "999");
  EXPECT_EQ(SuperShortKmbMaker(999), "1.0K");
  EXPECT_EQ(SuperShortKmbMaker(12345), "12K");
  EXPECT_EQ(KmbMaker(950, 1500), "950/2K");
  EXPECT_EQ(KmbMakerMinK(999), "999");
}

TEST(Formats, TimesAndValues) {
  EXPECT_EQ(ToTimeMS(59), "00:59");
  EXPECT_EQ(ToTimeMS(60), "01:00");
  EXPECT_EQ(ToTimeMS(3725), "02:05");
  EXPECT_EQ(ToBeautifulTimeLeft(26 * 3600 + 59), "02:00:59");
  EXPECT_EQ(ToBeautifulTimeAllHoursLeft(26 * 3600 + 59), "26:00:59");
  EXPECT_EQ(ConvertSecondsToMinute(119), "1");
  const std::pair<float, const char*> values[] = {{0, "0"}, {1.25f, "1.2"}, {0.05f, "0.1"}, {0.04f, "0"}, {12, "12"}};
  for (const auto& [value, text] : values) EXPECT_EQ(BeautifyFloatMaker(value), text) << value;
}

TEST(Formats, RewardsLookRound) {
  const std::pair<float, std::int64_t> cases[] = {{47, 50},     {100, 100},     {101, 110},    {999, 1000},
                                                  {1001, 1100}, {10000, 10000}, {12345, 13000}};
  for (const auto& [value, rounded] : cases) EXPECT_EQ(IntExtensions::GetRoundedUpValue(value), rounded) << value;
  EXPECT_EQ(IntExtensions::GetRoundedUpFloatValueForTwoAndThreeDigits(7.9f), 7);
  EXPECT_EQ(IntExtensions::GetRoundedUpFloatValueForTwoAndThreeDigits(1234.5f), 1234);
  EXPECT_EQ(IntExtensions::GetRoundedUpFloatValueForTwoAndThreeDigits(123), 130);
}

}  // namespace
