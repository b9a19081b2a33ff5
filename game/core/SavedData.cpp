#include "game/core/SavedData.h"

#include <fmt/format.h>

#include <atomic>
#include <charconv>
#include <condition_variable>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <set>
#include <variant>

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "game/core/DataFolder.h"
#include "game/core/KeyValueStore.h"

namespace {

namespace fs = std::filesystem;

constexpr double SecondsUntilSave = 4;  // from the first change to its save
constexpr std::string_view LevelFolder = "cubes-positions";
constexpr std::string_view StoreFile = "store.json";

/// The store's file: three groups by kind, so that every value comes back as what it was.
class Store : public KeyValueStore {
 public:
  int GetInt(std::string_view key, int otherwise) const override { return Get<int>(key, otherwise); }
  float GetFloat(std::string_view key, float otherwise) const override { return Get<float>(key, otherwise); }
  std::string GetText(std::string_view key, std::string_view otherwise) const override {
    return Get<std::string>(key, std::string(otherwise));
  }
  void SetInt(std::string_view key, int value) override { Set(key, value); }
  void SetFloat(std::string_view key, float value) override { Set(key, value); }
  void SetText(std::string_view key, std::string_view value) override { Set(key, std::string(value)); }
  bool Has(std::string_view key) const override { return values_.contains(key); }
  void Delete(std::string_view key) override {
    const auto found = values_.find(key);
    if (found == values_.end()) return;
    values_.erase(found);
    changed = true;
  }
  void DeleteAll() override {
    values_.clear();
    changed = true;
  }

  using Values = std::map<std::string, std::variant<int, float, std::string>, std::less<>>;
  const Values& All() const { return values_; }

  static std::string ToText(const Values& values) {
    nlohmann::ordered_json text{
        {"int", nlohmann::json::object()}, {"float", nlohmann::json::object()}, {"text", nlohmann::json::object()}};
    constexpr std::string_view groups[] = {"int", "float", "text"};
    for (const auto& [key, value] : values) {
      std::visit([&](const auto& it) { text[std::string(groups[value.index()])][key] = it; }, value);
    }
    return text.dump(1);
  }
  /// Throws when the text is damaged.
  void FromText(const std::string& text) {
    const auto json = nlohmann::json::parse(text);
    Values read;
    for (const auto& [key, value] : json.at("int").items()) read[key] = value.get<int>();
    for (const auto& [key, value] : json.at("float").items()) read[key] = value.get<float>();
    for (const auto& [key, value] : json.at("text").items()) read[key] = value.get<std::string>();
    values_ = std::move(read);
  }

  bool changed = false;  // since somebody last set this back

 private:
  template <class T>
  T Get(std::string_view key, T otherwise) const {
    const auto found = values_.find(key);
    const T* value = found == values_.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : otherwise;
  }
  template <class T>
  void Set(std::string_view key, T value) {
    auto& kept = values_[std::string(key)];
    if (const T* before = std::get_if<T>(&kept); before && *before == value) return;
    kept = std::move(value);
    changed = true;
  }
  Values values_;
};

/// Saves are folders with rising numbers.
class Saves {
 public:
  explicit Saves(fs::path folder) : folder_(std::move(folder)) {
    fs::create_directories(folder_);
    for (const auto& entry : fs::directory_iterator(folder_)) {
      const std::string name = entry.path().filename();
      int number = 0;
      const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number);
      if (error == std::errc{} && end == name.data() + name.size()) numbers_.insert(number);
    }
    if (const auto current = Files::Read(folder_ / "current")) {
      int number = 0;
      std::from_chars(current->data(), current->data() + current->size(), number);
      valid_ = number;
    }
    if (!numbers_.contains(valid_)) valid_ = Last();  // nobody says which one counts
  }

  fs::path Path(int number) const { return folder_ / std::to_string(number); }
  int Valid() const { return valid_; }  // any thread
  int Last() const { return numbers_.empty() ? 0 : *numbers_.rbegin(); }

  /// The valid one first, then older ones: after damage the game goes on from the last good moment.
  std::vector<int> Candidates() const {
    std::vector<int> candidates;
    if (numbers_.contains(valid_)) candidates.push_back(valid_);
    for (auto number = numbers_.rbegin(); number != numbers_.rend(); ++number) {
      if (*number < valid_) candidates.push_back(*number);
    }
    return candidates;
  }

  void MakeValid(int number) {
    Files::Write(folder_ / "current", std::to_string(number) + "\n");
    numbers_.insert(number);
    const int before = valid_.exchange(number);
    std::erase_if(numbers_, [&](int old) {  // the one before stays, in case this one gets damaged
      if (old == number || old == before) return false;
      std::error_code ignored;
      fs::remove_all(Path(old), ignored);
      return true;
    });
  }
  void Use(int number) { valid_ = number; }

 private:
  fs::path folder_;
  std::set<int> numbers_;
  std::atomic<int> valid_ = 0;
};

class SavedDataImpl final : public SavedData, public Store, public Tickable {
 public:
  SavedDataImpl(DataFolder& folder, Clock& clock, Workers& workers)
      : clock_(clock), workers_(workers), saves_(std::make_shared<Saves>(folder.path / "saves")) {
    number_ = saves_->Last();
    for (const int number : saves_->Candidates()) {
      try {
        const auto text = Files::Read(saves_->Path(number) / StoreFile);
        if (!text) throw std::runtime_error("there is no store");
        FromText(*text);
        saves_->Use(number);
        return;
      } catch (const std::exception& error) {
        LogWarning("The saved game cannot be read: {}", error.what());
        Files::SetAside(saves_->Path(number));
      }
    }
    saves_->Use(0);
  }

  void SetLevelSource(std::function<LevelFiles()> copy) override {
    levelSource_ = std::move(copy);
    lastLevel_ = nullptr;
    levelIsLeft_ = false;
  }
  void ClearLevelSource() override {
    if (!levelSource_) return;
    lastLevel_ = std::make_shared<const LevelFiles>(levelSource_());
    levelSource_ = nullptr;
  }
  void ForgetLevel() override {
    levelSource_ = nullptr;
    lastLevel_ = nullptr;
    levelIsLeft_ = true;
    SaveSoon();
  }
  std::optional<std::string> ReadLevelFile(std::string_view name) const override {
    if (levelIsLeft_) return std::nullopt;
    if (!lastLevel_) return Files::Read(LevelFile(name));
    const auto found =
        std::find_if(lastLevel_->begin(), lastLevel_->end(), [&](const auto& file) { return file.first == name; });
    return found == lastLevel_->end() ? std::nullopt : std::optional(found->second());
  }
  void SetLevelFileAside(std::string_view name) override { Files::SetAside(LevelFile(name)); }

  void SaveSoon() override { asked_ = true; }
  void SaveAndWait() override {
    if (!saving_->Wait()) return;  // still busy with the one before
    Start();
    saving_->Wait();
  }

  void Tick() override {
    if (std::exchange(changed, false) && !changedAt_) changedAt_ = clock_.RealTime();
    const bool due = asked_ || (changedAt_ && clock_.RealTime() - *changedAt_ >= SecondsUntilSave);
    if (due && !saving_->IsBusy()) Start();
  }

 private:
  /// Tells the main thread when the worker is done, also when that waits for it.
  class Saving {
   public:
    void Begin() {
      const std::scoped_lock lock(mutex_);
      busy_ = true;
    }
    void End() {
      {
        const std::scoped_lock lock(mutex_);
        busy_ = false;
      }
      ended_.notify_all();
    }
    bool IsBusy() {
      const std::scoped_lock lock(mutex_);
      return busy_;
    }
    bool Wait() {
      std::unique_lock lock(mutex_);
      return ended_.wait_for(lock, std::chrono::seconds(2), [this] { return !busy_; });
    }

   private:
    std::mutex mutex_;
    std::condition_variable ended_;
    bool busy_ = false;
  };

  fs::path LevelFile(std::string_view name) const { return saves_->Path(saves_->Valid()) / LevelFolder / name; }

  std::shared_ptr<const LevelFiles> CopyLevel() const {
    return levelSource_ ? std::make_shared<const LevelFiles>(levelSource_()) : lastLevel_;
  }

  void Start() {
    asked_ = false;
    changed = false;
    changedAt_.reset();
    saving_->Begin();
    ++number_;
    auto job = [saves = saves_, saving = saving_, number = number_, values = All(), keepsLevel = !levelIsLeft_,
                level = CopyLevel()] {
      try {
        Write(*saves, number, values, keepsLevel, level);
      } catch (const std::exception& error) {
        LogError("The game could not be saved: {}", error.what());
      }
      saving->End();
    };
    workers_.Run(std::move(job), [](std::exception_ptr) {});
  }

  static void Write(Saves& saves, int number, const Values& values, bool keepsLevel,
                    const std::shared_ptr<const LevelFiles>& level) {
    const fs::path folder = saves.Path(number);
    fs::remove_all(folder);
    fs::create_directories(folder / LevelFolder);
    if (level) {
      for (const auto& [name, makeText] : *level) Files::Write(folder / LevelFolder / name, makeText());
    } else if (const fs::path before = saves.Path(saves.Valid()) / LevelFolder; keepsLevel && fs::exists(before)) {
      for (const auto& file : fs::directory_iterator(before)) {
        if (const auto content = Files::Read(file))
          Files::Write(folder / LevelFolder / file.path().filename(), *content);
      }
    }
    Files::Write(folder / StoreFile, ToText(values));  // last: a folder with a store is whole
    saves.MakeValid(number);
  }

  Clock& clock_;
  Workers& workers_;
  std::shared_ptr<Saves> saves_;  // after the start the worker's, but for the number of the valid one
  std::shared_ptr<Saving> saving_ = std::make_shared<Saving>();
  int number_ = 0;  // of the last save that was begun
  bool levelIsLeft_ = false;
  std::function<LevelFiles()> levelSource_;
  std::shared_ptr<const LevelFiles> lastLevel_;  // as its scene ended, until it stands again
  bool asked_ = false;
  std::optional<double> changedAt_;
};

}  // namespace

void BindSavedData(Container& container) {
  container.Single<SavedDataImpl>().As<SavedData, KeyValueStore>();
}
