#include "game/basics/core/Player.h"
#include "game/level/upgrades/UpgradeProperties.h"
#include "tests/game/PlayFixture.h"

namespace {

/// Saves from before the upgrades were bought one by one know a level and coins, but no upgrades.
TEST_F(PlayTest, OnlyAnOldSaveIsMigratedOnTheFirstLevel) {
  Begin();
  EXPECT_EQ(Value("EngineUpgradeLevel"), 0);
  EXPECT_EQ(Value("MoneyAmount"), 0);
  Get<UpgradeProperties>().EconomyVersion.Set(0);
  play->Pause();
  Begin();
  EXPECT_EQ(Value("EngineUpgradeLevel"), 2);
  EXPECT_GT(Value("MoneyAmount"), 0);
}

TEST_F(PlayTest, AnOlderSaveGetsTheUpgradesOfItsLevelOnce) {
  Begin();
  Get<UpgradeProperties>().EconomyVersion.Set(0);
  auto& player = Get<Player>();
  player.LevelIndex.Set(12);
  player.HighestAvailableLevelIndex.Set(12);
  player.MoneyAmount.Set(50);
  play->Pause();

  Begin();
  EXPECT_EQ(Value("FuelUpgradeLevel"), 12);
  EXPECT_EQ(Value("BladeUpgradeLevel"), 6);
  EXPECT_GT(Value("EngineUpgradeLevel"), 12);
  const double coins = Value("MoneyAmount");
  EXPECT_GT(coins, 50);
  play->Pause();

  Begin();
  EXPECT_EQ(Value("MoneyAmount"), coins);
}

}  // namespace
