#include "game/core/SavedData.h"

#include "engine/base/Log.h"
#include "game/core/DataFolder.h"
#include "game/core/KeyValueStore.h"
#include "tests/engine/EngineFixture.h"

namespace {

/// Starts the saved data anew over one folder, as a new start of the program does.
class SavedDataTest : public testing::Test {
 protected:
  struct Run {
    explicit Run(const std::filesystem::path& path) : folder{path}, container("project") {
      container.Instance(folder);
      container.Instance(clock);
      container.Instance(*workers);
      BindSavedData(container);
      container.Start();
    }
    void Frames(int count) {
      while (count-- > 0) {
        clock.BeginFrame();
        container.Tick();
        workers->Collect(true);
      }
    }
    DataFolder folder;
    Clock clock{MakeFrameTimeSource(DateTime(0))};
    std::unique_ptr<Workers> workers = MakeWorkers();
    Container container;
    SavedData& data() { return container.Get<SavedData>(); }
    KeyValueStore& store() { return container.Get<KeyValueStore>(); }
  };
  TemporaryFolder folder;
};

SavedData::LevelFiles Level(const std::string& text) {
  return {{"state", [text] { return text; }}};
}

}  // namespace

TEST_F(SavedDataTest, ValuesComeBackAsWhatTheyWereSecondsAfterTheyChanged) {
  {
    Run run(folder.Path());
    run.store().SetInt("LevelIndex", 3);
    run.store().SetFloat("MoneyAmount", 0.1f);
    run.store().SetText("Name", "日本\n\"");
    run.store().SetInt("Gone", 1);
    run.store().Delete("Gone");
    run.Frames(242);
    run.store().SetInt("LevelIndex", 4);  // too late: the program is killed before the next save
  }
  Run run(folder.Path());
  EXPECT_EQ(run.store().GetInt("LevelIndex"), 3);
  EXPECT_EQ(run.store().GetFloat("MoneyAmount"), 0.1f);
  EXPECT_EQ(run.store().GetText("Name"), "日本\n\"");
  EXPECT_FALSE(run.store().Has("Gone"));
  EXPECT_EQ(run.store().GetInt("Name", 7), 7);
}

TEST_F(SavedDataTest, LevelAndStoreAreAlwaysOfOneMoment) {
  {
    Run run(folder.Path());
    run.data().SetLevelSource([&] { return Level("level " + std::to_string(run.store().GetInt("Sold"))); });
    for (int sold = 1; sold <= 5; ++sold) {
      run.store().SetInt("Sold", sold);
      run.data().SaveSoon();
      run.Frames(1);
    }
    run.store().SetInt("Sold", 6);
  }
  {
    Run run(folder.Path());
    EXPECT_EQ(run.store().GetInt("Sold"), 5);
    EXPECT_EQ(run.data().ReadLevelFile("state"), "level 5");
    run.store().SetInt("Other", 1);  // saved before the level stands again: its files stay
    run.data().SaveAndWait();
  }
  {
    Run run(folder.Path());
    EXPECT_EQ(run.data().ReadLevelFile("state"), "level 5");
    run.data().ForgetLevel();
    EXPECT_EQ(run.data().ReadLevelFile("state"), std::nullopt);
    run.Frames(1);
  }
  EXPECT_EQ(Run(folder.Path()).data().ReadLevelFile("state"), std::nullopt);
}

TEST_F(SavedDataTest, DamageIsKeptAsideAndPlayGoesOnFromTheLastGoodSave) {
  {
    Run run(folder.Path());
    for (int value = 1; value <= 2; ++value) {
      run.store().SetInt("Value", value);
      run.data().SaveAndWait();
    }
  }
  folder.Write("saves/current", "");
  EXPECT_EQ(Run(folder.Path()).store().GetInt("Value"), 2);
  SetLogLevel(LogLevel::Error);
  folder.Write("saves/2/store.json", "{\"int\": {\"Val");
  EXPECT_EQ(Run(folder.Path()).store().GetInt("Value"), 1);
  EXPECT_TRUE(std::filesystem::exists(folder.Path() / "saves/2.damaged/store.json"));
  folder.Write("saves/1/store.json", "");
  folder.Write("saves/current", "nonsense");
  EXPECT_FALSE(Run(folder.Path()).store().Has("Value"));
}
