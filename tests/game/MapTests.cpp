#include "game/basics/core/Player.h"
#include "game/journey/map/MapLevelDatabase.h"
#include "tests/game/PlayFixture.h"

namespace {

TEST(MapRecord, IsWrittenAsItWasRead) {
  struct Case {
    const char* saved;
    int levelIndex;
    const char* written;
  };
  const Case cases[] = {
      {"", 0,
       R"({"mapLevelsData":[{"isActive":true,"starCount":0,"indexLevelIcon":0,"numberLevel":0,"indexLevel":0,)"
       R"("isPassed":false,"isCanTravel":false}]})"},
      {R"({"mapLevelsData":[{"isActive":false,"starCount":3,"indexLevelIcon":0,"numberLevel":0,"indexLevel":0,)"
       R"("isPassed":true,"isCanTravel":true},{"isActive":false,"starCount":0,"indexLevelIcon":0,"numberLevel":0,)"
       R"("indexLevel":1,"isPassed":false,"isCanTravel":true}]})",
       1, nullptr},
      {R"({"mapLevelsData":[{"starCount":"many"}]})", 1,
       R"({"mapLevelsData":[{"isActive":false,"starCount":1,"indexLevelIcon":0,"numberLevel":0,"indexLevel":0,)"
       R"("isPassed":true,"isCanTravel":true},{"isActive":true,"starCount":0,"indexLevelIcon":0,"numberLevel":0,)"
       R"("indexLevel":1,"isPassed":false,"isCanTravel":false}]})"},
  };
  for (const Case& it : cases) {
    MapLevelsData map = MapLevelsData::Read(it.saved);
    map.ExtendTo(it.levelIndex);
    EXPECT_EQ(map.Write(), it.written ? it.written : it.saved);
  }
}

TEST(MapPlaces, HaveABonusAfterEveryThreeLevels) {
  using Places = GeneralMapLevelDatabase;
  struct Case {
    int position;
    MapLevelType type;
    int index, nextLevel;
  };
  using enum MapLevelType;
  const Case cases[] = {{0, Core, 0, 1},  {2, Core, 2, 3}, {3, Bonus, 0, 3},  {4, Core, 3, 4},
                        {7, Bonus, 1, 6}, {8, Core, 6, 7}, {11, Bonus, 2, 9}, {12, Core, 9, 10}};
  for (const Case& it : cases) {
    EXPECT_EQ(Places::GetMapLevelType(it.position), it.type) << it.position;
    EXPECT_EQ(Places::GetMapLevelIndex(it.position), it.index) << it.position;
    EXPECT_EQ(Places::GetNextCoreIndex(it.position), it.nextLevel) << it.position;
  }
}

class MapTest : public PlayTest {
 protected:
  /// One sign for each place: a bonus, where the player is, a passed level, an open one, or a locked one.
  std::string Places() {
    std::string places;
    for (const auto& place : Get<GeneralMapLevelDatabase>().GeneralMapLevelsData()) {
      const bool isBonus = place->MapLevelType == MapLevelType::Bonus;
      places += isBonus ? 'b' : place->isActive ? '*' : place->isPassed ? 'p' : place->isCanTravel ? 'o' : '-';
    }
    return places;
  }
};

TEST_F(MapTest, SavesWithoutAMapGetOneAsFarAsTheyHavePlayed) {
  struct Case {
    int levelIndex, highest;
    const char* places;
  };
  constexpr Case cases[] = {{0, 0, "*"}, {3, 3, "pppb*"}, {1, 6, "p*pbpppbo"}};
  for (const Case& it : cases) {
    Begin(1);
    auto& properties = Get<Player>();
    properties.LevelIndex.Set(it.levelIndex);
    properties.HighestAvailableLevelIndex.Set(it.highest);
    properties.LevelsInfo.Set("");
    play->Pause();
    Begin();
    EXPECT_EQ(Places(), it.places);
    EXPECT_EQ(Get<GeneralMapLevelDatabase>().CurrentLevel().indexLevel, it.levelIndex);
  }
}

}  // namespace
