#include "game/carshop/CarShopBodyDatabase.h"
#include "game/core/GameProperties.h"
#include "game/core/SavedData.h"
#include "tests/game/PlayFixture.h"

namespace {

constexpr std::string_view BodiesFile = "garage-data/car-bodies-data.json";

class BodyDatabaseTest : public PlayTest {
 protected:
  void SetUp() override { Restart(); }
  void Restart() {
    Start();
    play->Start();
  }
  CarShopBodyDatabase& Bodies() { return Get<CarShopBodyDatabase>(); }
  CarShopBodyInfo& At(int index) { return Bodies().At(index); }
  std::vector<int> Bought() {
    std::vector<int> found;
    for (int i = 0; i < 74; ++i) {
      if (At(i).isBought) found.push_back(i);
    }
    return found;
  }
  /// The next start finds this record, of a version and with a body in use.
  void Save(const std::string& text, int version, int bodyInUse) {
    Get<SavedData>().WriteFile(BodiesFile, text);
    Get<GameProperties>().BodiesDatabaseVersion.Set(version);
    Get<GameProperties>().BodyIndex.Set(bodyInUse);
    play->Pause();
    Restart();
  }
  static std::string Record(int count, const std::vector<int>& bought) {
    CarShopBodyData data;
    data.carShopBodyInfos.resize(static_cast<std::size_t>(count));
    for (const int i : bought) data.carShopBodyInfos[static_cast<std::size_t>(i)].isBought = true;
    return nlohmann::ordered_json(data).dump();
  }
};

TEST_F(BodyDatabaseTest, ANewPlayerHasTheFirstBody) {
  ASSERT_EQ(Bodies().Data().carShopBodyInfos.size(), 74u);
  EXPECT_EQ(Bought(), std::vector{0});
  EXPECT_TRUE(At(0).isActive);
  for (const auto& [body, price] :
       {std::pair{0, 0}, {1, 40}, {2, 0}, {3, 80}, {11, 300}, {24, 750}, {25, 775}, {30, 900}}) {
    EXPECT_EQ(At(body).price, price) << body;
  }
  for (const auto& [body, hidden] :
       {std::pair{24, false}, {39, false}, {40, true}, {47, false}, {63, true}, {64, false}}) {
    EXPECT_EQ(At(body).isHidden, hidden) << body;
  }
  EXPECT_EQ(Value("BodiesDatabaseVersion"), 2);
}

TEST_F(BodyDatabaseTest, TheRecordKeepsItsForm) {
  const std::string text = *Get<SavedData>().ReadFile(BodiesFile);
  EXPECT_TRUE(text.starts_with(
      R"({"carShopBodyInfos":[{"isActive":true,"isBought":true,"price":0,"isVip":false,"costType":0,"isHidden":false,)"
      R"("isShownInSpecialOffer":false,"Free":false},{"isActive":false,"isBought":false,"price":40,)"))
      << text.substr(0, 300);
  EXPECT_EQ(nlohmann::ordered_json(nlohmann::ordered_json::parse(text).get<CarShopBodyData>()).dump(), text);
}

TEST_F(BodyDatabaseTest, WhatWasBoughtStaysBoughtWhenBodiesMove) {
  struct Case {
    std::string text;
    int version, inUse;
    std::vector<int> bought;
    int inUseAfter;
  };
  const Case cases[] = {
      {Record(58, {0, 3, 30, 48, 57}), 1, 3, {0, 3, 30, 64, 73}, 3},
      {Record(58, {0, 50}), 0, 50, {0, 66}, 66},                  // a prize of the missions has moved
      {Record(58, {0, 3}), 1, 5, {0, 3}, 0},                      // worn, but never owned
      {Record(70, {0, 24, 45, 66}), 2, 45, {0, 24, 45, 66}, 45},  // the game has got new bodies
      {R"({"carShopBodyInfos":[]})", 2, 0, {0}, 0},
      {R"({"carShopBodyInfos":null})", 2, 4, {0}, 0},  // damaged
  };
  for (const Case& row : cases) {
    SCOPED_TRACE(row.text.substr(0, 60) + std::to_string(row.inUse));
    Save(row.text, row.version, row.inUse);
    EXPECT_EQ(Bodies().Data().carShopBodyInfos.size(), 74u);
    EXPECT_EQ(Bought(), row.bought);
    EXPECT_EQ(Value("BodyIndex"), row.inUseAfter);
    for (int i = 0; i < 74; ++i) EXPECT_EQ(At(i).isActive, i == row.inUseAfter) << i;
  }
  Save(Record(58, {0}), 1, 0);
  EXPECT_EQ(At(3).price, 120);
}

TEST_F(BodyDatabaseTest, TheRecordOfOldInstallationsIsTakenOver) {
  Get<SavedData>().WriteFile(BodiesFile, "{}");
  Get<GameProperties>().BodiesInfo.Set(Record(58, {0, 7}));
  Get<GameProperties>().BodiesDatabaseVersion.Set(0);
  play->Pause();
  Restart();
  EXPECT_EQ(Bought(), (std::vector{0, 7}));
  EXPECT_FALSE(Get<KeyValueStore>().Has("BodiesInfoField"));
}

TEST_F(BodyDatabaseTest, ABodyForAnAdComesOnceInTwentyFourHours) {
  EXPECT_TRUE(Bodies().CanGetBodyForReward());
  const DateTime now = Get<Clock>().Now();
  for (const auto& [minutes, can] : {std::pair{0, false}, {24 * 60 - 1, false}, {24 * 60, true}}) {
    Get<GameProperties>().LastTimeGetBodyForReward.Set(now.PlusSeconds(-60. * minutes));
    EXPECT_EQ(Bodies().CanGetBodyForReward(), can) << minutes;
  }
  Bodies().UpdateLastTimeGetBodyForReward();
  EXPECT_FALSE(Bodies().CanGetBodyForReward());
}

}  // namespace
