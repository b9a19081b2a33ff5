#include <fstream>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/base/Files.h"
#include "game/basics/core/Player.h"
#include "game/basics/core/SaveFolders.h"
#include "game/level/field/LevelTypeSequence.h"
#include "tests/game/PlayFixture.h"

namespace {

/// A level in progress whose files are changed before it opens again.
class FieldTest : public PlayTest {
 protected:
  void PlayALittle() {
    Begin();
    play->Drive({0, 40});
    play->Drive({8, 44});
    play->Pause();
    End();
  }
  /// All that is saved of the level, but which way things are turned: that is rounded each time.
  std::map<std::string, nlohmann::json> SavedLevel() {
    std::map<std::string, nlohmann::json> files;
    const auto folder = SaveFolders(data.Path() / "saves").Valid() / "cubes-positions";
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
      if (file.path().extension() != ".json") continue;
      nlohmann::json& text = files[file.path().filename()] = nlohmann::json::parse(Files::Read(file).value());
      if (!text.contains("d") || !text["d"].is_array()) continue;
      for (nlohmann::json& record : text["d"]) record.erase("q");
      std::sort(text["d"].begin(), text["d"].end());  // it has no order
    }
    return files;
  }
  /// What lies loose may roll on by half a unit.
  static bool IsAlike(const nlohmann::json& left, const nlohmann::json& right) {
    if (left == right) return true;
    if (!left.contains("d") || !left["d"].is_array() || left["d"].size() != right["d"].size()) return false;
    const auto isNear = [](const nlohmann::json& one, const nlohmann::json& other) {
      return one["d"] == other["d"] && std::abs(one["x"].get<int>() - other["x"].get<int>()) < 500 &&
             std::abs(one["z"].get<int>() - other["z"].get<int>()) < 500;
    };
    return std::is_permutation(left["d"].begin(), left["d"].end(), right["d"].begin(), isNear);
  }
  void Change(const std::string& name, const std::string& text) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(data.Path())) {
      if (file.path().filename() == name) std::ofstream(file.path()) << text;
    }
  }
};

TEST_F(FieldTest, TheVehicleStandsWhereItWasUnlessThatIsNowhere) {
  struct Case {
    const char* pose;
    glm::vec2 place;
  };
  constexpr Case cases[] = {
      {R"({"x":5000,"y":0,"z":30000,"q":{"x":0,"y":0,"z":0,"w":1},"d":0})", {5, 30}},
      {R"({"x":5000,"y":0,"z":30000,"q":{"x":0,"y":0,"z":0,"w":0},"d":0})", {5, 30}},
      {R"({"x":60000,"y":0,"z":30000,"q":{"x":0,"y":0,"z":0,"w":1},"d":0})", {0, 4.6f}},
      {R"({"x":0,"y":0,"z":-2000000000,"q":{"x":0,"y":0,"z":0,"w":1},"d":0})", {0, 4.6f}},
      {R"({"d":[]})", {0, 4.6f}},
  };
  PlayALittle();
  for (const Case& it : cases) {
    SCOPED_TRACE(it.pose);
    Change("json-character.json", it.pose);
    Begin();
    EXPECT_NEAR(Value("vehicle.x"), it.place.x, 0.1);
    EXPECT_NEAR(Value("vehicle.z"), it.place.y, 0.1);
    EXPECT_GT(Value("cubes.cut"), 100) << "the field is as it was";
    play->Pause();
    End();
  }
}

TEST_F(FieldTest, BlocksOutsideTheFieldMakeItBeginAnew) {
  PlayALittle();
  Change("json-cubes.json", R"({"d":[{"x":99000,"y":0,"z":30000,"q":{"x":0,"y":0,"z":0,"w":1},"d":0}]})");
  Begin();
  EXPECT_EQ(Value("cubes.standing"), Value("cubes.all"));
}

TEST_F(FieldTest, AHalfCutFieldOfEachKindComesBackAsItWas) {
  kinds = std::nullopt;
  for (int level = 1; level <= 4; ++level) {
    Begin(level);
    for (const glm::vec2 place : {glm::vec2(0, 28), {-9, 50}, {10, 40}, {0, 27}, {0, 6}}) play->Drive(place);
    play->Seconds(6);  // all has come to rest
    play->Pause();
    const auto before = SavedLevel();
    EXPECT_EQ(before.size(), 15);
    Begin();
    play->Seconds(1);
    play->Pause();
    for (const auto& [name, text] : SavedLevel()) {
      EXPECT_TRUE(IsAlike(text, before.at(name)))
          << name << " of level " << level << ": " << nlohmann::json::diff(before.at(name), text);
    }
  }
}

TEST_F(FieldTest, KindsOfLevelsComeInTurn) {
  kinds = std::nullopt;
  Begin();
  const auto& sequence = Get<LevelTypeSequence>();
  EXPECT_EQ(sequence.At(0), LevelType::Roll);
  EXPECT_EQ(sequence.At(1), LevelType::Sand);
  EXPECT_EQ(sequence.At(2), LevelType::Cube);
  EXPECT_EQ(sequence.At(3), LevelType::Scraping);
  EXPECT_EQ(sequence.At(30), LevelType::Cube);
}

TEST_F(FieldTest, OldSavesMayTravelAsFarAsTheyHavePlayed) {
  struct Case {
    int parsed, levelIndex, highest;
    const char* map;
    int expected;
  };
  constexpr Case cases[] = {
      {0, 7, 0, "", 7},
      {0, 1, 4, "no map", 4},
      {0, 1, 0, R"({"mapLevelsData":[{},{},{}]})", 2},
      {1, 1, 0, R"({"mapLevelsData":[{},{},{}]})", 0},
  };
  for (const Case& it : cases) {
    Begin(1);
    auto& properties = Get<Player>();
    properties.LevelIndex.Set(it.levelIndex);
    properties.HighestAvailableLevelIndex.Set(it.highest);
    properties.LevelsInfo.Set(it.map);
    Get<KeyValueStore>().SetInt("highestAvailableIndexParsed", it.parsed);
    play->Pause();
    Begin();
    EXPECT_EQ(Value("HighestAvailableLevelIndex"), it.expected) << it.map;
  }
}

}  // namespace
