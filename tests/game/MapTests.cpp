#include <gtest/gtest.h>

#include "game/map/MapLevelDatabase.h"

namespace {

TEST(MapRecord, IsWrittenAsItWasRead) {
  struct Case {
    const char* saved;
    int level;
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
    map.ExtendTo(it.level);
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

}  // namespace
