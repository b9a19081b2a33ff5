#pragma once
#include "game/basics/services/RemoteConfig.h"
#include "game/level/field/FieldKind.h"
#include "game/level/field/LevelMapGenerator.h"
#include "game/level/income/LevelEconomy.h"
#include "game/level/selling/CollectableCubeProgress.h"
#include "tests/game/PlayFixture.h"

/// Fields that leave collectables: cubes, rolls and sand.
class FieldTest : public PlayTest {
 protected:
  /// How many the blades leave of so much that they have cut.
  double CollectablesOf(double cut) {
    const PaceSettings& pace = Get<PaceSettings>();
    return std::floor(cut * pace.cubesSpawnRate / pace.collectableCubeRate);
  }
  /// All that were made lie in sight, ride in the trunk or have been paid.
  void ExpectCollectablesWhole() {
    const double sold = Value("SoldCubesCount"),
                 price = static_cast<double>(Get<CollectableCubeEconomy>().GetPriceAt());
    EXPECT_EQ(Value("collectables.made"), Value("collectables.lying") + Value("collectables.trunk") + sold);
    EXPECT_EQ(Value("collectables.trunk"), Value("trunk.load"));
    EXPECT_NEAR(Value("MoneyAmount") + Value("coins.pile"), sold * price, 0.05);
    for (const SceneObject* lying : Get<CollectableCubeProgress>().CollectableCubes()) {
      const glm::vec3 place = lying->Position();
      const float ground = Get<LevelMapGenerator>().Kind().HeightAt({place.x, place.z});
      EXPECT_GT(place.y, ground + 0.2f) << place.x << " " << place.z;
    }
  }
  void ExpectSoldForThreeStars() {
    const int all = Get<CollectableCubeEconomy>().CurrentCollectableCubesOnLevel();
    EXPECT_GE(Value("SoldCubesCount"), all * static_cast<double>(Get<IncomeSettings>().stars.back()));
  }
};
