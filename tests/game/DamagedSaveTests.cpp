#include <sys/stat.h>

#include <cstdlib>
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "game/basics/core/SaveFolders.h"
#include "tests/game/PlayFixture.h"

namespace {

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

/// Starts over saves that the disk, or somebody else, has changed.
class DamagedSaveTest : public PlayTest {
 protected:
  DamagedSaveTest() { SetLogLevel(LogLevel::Error); }

  fs::path Saves() const { return data.Path() / "saves"; }
  fs::path Valid() const { return SaveFolders(Saves()).Valid(); }
  SaveFiles Read() const {
    SaveFiles files;
    for (const auto& file : fs::recursive_directory_iterator(Valid())) {
      if (file.is_regular_file()) files[file.path().lexically_relative(Valid())] = Files::Read(file).value();
    }
    return files;
  }
  /// A player of the sixth level, saved twice.
  void MakeSaves() {
    Begin(6);
    play->Seconds(1);
    for (int i = 0; i < 2; ++i) play->Pause();
    End();
  }
  /// What a start makes of the saves.
  SaveFiles StartAndSave() {
    Begin();
    play->Seconds(0.5);
    play->Pause();
    End();
    return Read();
  }
};

/// Every value of a record that holds no others.
void FindValues(Json& record, std::vector<Json*>& values) {
  if (!record.is_structured()) return values.push_back(&record);
  for (Json& value : record) FindValues(value, values);
}

/// As a disk or a careless hand does it: a file that ends too early, or one value of the wrong kind.
std::string Damaged(const std::string& text, Random& random) {
  Json record = Json::parse(text, nullptr, false);
  std::vector<Json*> values;
  if (!record.is_discarded()) FindValues(record, values);
  if (values.empty() || random.Range(0, 3) == 0) {
    return text.substr(0, static_cast<std::size_t>(random.Range(0, static_cast<int>(text.size()))));
  }
  Json& value = *values[static_cast<std::size_t>(random.Range(0, static_cast<int>(values.size())))];
  const Json wrong[] = {nullptr, "wrong", -7, Json::array({1}), {{"a", 1}}};
  const Json& taken = wrong[random.Range(0, 5)];
  value = taken.type() == value.type() || (taken.is_number() && value.is_number()) ? Json(nullptr) : taken;
  return record.dump();
}

/// DAMAGED_SAVES=500 in the environment tries more of them, and others with each number.
TEST_F(DamagedSaveTest, OnlyWhatIsDamagedComesFromTheSaveBefore) {
  MakeSaves();
  const TemporaryData whole;
  fs::copy(Saves(), whole.Path() / "saves", fs::copy_options::recursive);
  const SaveFiles expected = StartAndSave();

  const char* wanted = std::getenv("DAMAGED_SAVES");
  const int count = wanted ? std::atoi(wanted) : 12;
  Random random(static_cast<std::uint64_t>(count));
  for (int i = 0; i < count; ++i) {
    fs::remove_all(Saves());
    fs::copy(whole.Path() / "saves", Saves(), fs::copy_options::recursive);
    const SaveFiles files = Read();
    const auto file = std::next(files.begin(), random.Range(0, static_cast<int>(files.size())));
    const std::string damaged = Damaged(file->second, random);
    std::ofstream(Valid() / file->first) << damaged;
    const SaveFiles found = StartAndSave();
    for (const auto& [path, text] : expected) {
      EXPECT_EQ(found.contains(path) ? found.at(path) : "", text) << i << ": " << path << ", damaged " << file->first;
    }
    if (HasFailure()) FAIL() << damaged.substr(0, 2000);
  }
}

/// Players hand saves round. Whatever stands in one, the game is played, and nothing outside is read or changed.
TEST_F(DamagedSaveTest, ASaveFromSomebodyElseLeadsNowhere) {
  MakeSaves();
  const TemporaryData home;
  const fs::path precious = home.Path() / "precious";
  const auto link = [&](const fs::path& path, const fs::path& to) {
    fs::remove_all(path);
    fs::create_symlink(to, path);
  };
  const auto write = [](const fs::path& path, const std::string& text) { std::ofstream(path) << text; };
  const std::function<void()> strange[] = {
      [&] { link(Valid() / "store.json", precious); },
      [&] { link(Valid() / "garage-data", home.Path()); },
      [&] { link(Saves() / "current", precious); },
      [&] { link(Valid() / "store.json", "store.json"), fs::remove(Saves() / "current"); },
      [&] { link(Saves() / "current.new", precious); },
      [&] { link(Saves() / "damaged", home.Path()), write(Valid() / "store.json", "{"); },
      [&] { link(data.Path() / "events.log", precious); },
      [&] { link(data.Path() / "lock", home.Path() / "new"); },
      [&] { fs::remove(Valid() / "store.json"), ::mkfifo((Valid() / "store.json").c_str(), 0600); },
      [&] { fs::remove(data.Path() / "events.log"), ::mkfifo((data.Path() / "events.log").c_str(), 0600); },
      [&] { ::mkfifo((data.Path() / "localStore.json").c_str(), 0600); },
      [&] { fs::resize_file(Valid() / "garage-data/car-bodies-data.json", std::uintmax_t{1} << 40); },
      [&] { write(Valid() / "daily-missions/json-daily-missions.json", std::string(1'000'000, '[')); },
      [&] { fs::create_directory(Saves() / "2147483647"), write(Saves() / "current", "2147483647\n"); },
      [&] {
        std::string cubes = R"({"d":[)";
        for (int i = 0; i < 300'000; ++i) cubes += R"({"x":0,"y":0,"z":45000,"q":{"x":0,"y":0,"z":0,"w":1},"d":0},)";
        cubes.back() = ']';
        write(Valid() / "cubes-positions/json-collectable-positions.json", cubes + "}");
      },
  };
  write(precious, "mine");
  fs::permissions(precious, fs::perms::owner_read | fs::perms::owner_write);
  for (std::size_t i = 0; i < std::size(strange); ++i) {
    strange[i]();
    StartAndSave();
    Begin();
    EXPECT_EQ(Value("LevelIndex"), 5) << i;
    EXPECT_LE(Value("collectables.lying"), 10'000) << i;
    play->Pause();
    End();
    EXPECT_EQ(Files::Read(precious), "mine") << i;
    EXPECT_EQ(fs::status(precious).permissions(), fs::perms::owner_read | fs::perms::owner_write) << i;
    EXPECT_EQ(std::distance(fs::directory_iterator(home.Path()), {}), 1) << i;
  }
}

TEST_F(DamagedSaveTest, AChosenLevelDeletesNothingButSaves) {
  MakeSaves();
  std::ofstream(Saves() / "letter.txt") << "mine";
  fs::create_directory(Saves() / "7 wonders");
  Begin(8);
  EXPECT_EQ(Value("LevelIndex"), 7);
  EXPECT_TRUE(fs::exists(Saves() / "letter.txt") && fs::exists(Saves() / "7 wonders"));
}

}  // namespace
