#include <gtest/gtest.h>

#include "engine/base/EnumNames.h"

namespace {

enum class FarApart { None = -1, Drive, Cut, Refuel = 1009, Removed = 5000 };

}  // namespace

template <>
inline constexpr int HighestEnumValue<FarApart> = 5000;

namespace {

TEST(EnumTest, ValuesAreKnownByNameHoweverFarApart) {
  for (const auto& [value, name] : {std::pair(FarApart::None, "None"),
                                    {FarApart::Cut, "Cut"},
                                    {FarApart::Refuel, "Refuel"},
                                    {FarApart::Removed, "Removed"}}) {
    EXPECT_EQ(EnumName(value), name);
    EXPECT_EQ(EnumFromName<FarApart>(name), value);
  }
  for (const int unnamed : {-7, 2, 1008, 5001}) EXPECT_EQ(EnumName(static_cast<FarApart>(unnamed)), "") << unnamed;
  EXPECT_FALSE(EnumFromName<FarApart>("").has_value());
}

}  // namespace
