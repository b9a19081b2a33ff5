#pragma once
#include <filesystem>
#include <nlohmann/json.hpp>
#include <optional>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Routine.h"
#include "game/core/DataFolder.h"
#include "game/core/KeyValueStore.h"
#include "platform/CrashReporter.h"

/// One record in one JSON file of the data folder. T needs nlohmann's to_json and from_json.
template <class T>
class DataToJsonSaverLoader {
 public:
  DataToJsonSaverLoader(DataFolder& data, Workers& workers, CrashReporter& reporter, std::string_view folderLocation,
                        std::string_view fileName)
      : workers_(workers), reporter_(reporter), file_(data.path / folderLocation / fileName) {
    std::filesystem::create_directories(file_.parent_path());
  }

  /// Loading replaces it, saving writes it.
  T Data{};

  /// The old file stays whole when this fails. During a save by a worker it comes after that one.
  void Save() {
    if (persisting_) {
      again_ = true;
      return;
    }
    try {
      Files::Write(file_, nlohmann::json(Data).dump());
    } catch (const std::exception& error) {
      reporter_.Report(error);
    }
  }

  /// Writes a copy on a worker. What is asked for during a save is saved after it.
  void SaveAsync() {
    if (std::exchange(persisting_, true)) {
      again_ = true;
      return;
    }
    workers_.Run([file = file_, text = nlohmann::json(Data).dump()] { Files::Write(file, text); },
                 [this, alive = std::weak_ptr<char>(alive_)](std::exception_ptr error) {
                   if (alive.expired()) return;
                   persisting_ = false;
                   if (error) ReportThrown(error);
                   if (std::exchange(again_, false)) SaveAsync();
                 });
  }

  /// False when there is no file, or none that can be read: the caller then makes its first data and saves it.
  bool TryLoadData() {
    try {
      const auto text = Files::Read(file_);
      if (!text) {
        LogInfo(
            "No such file in the location: {}, your script should create default data and call Save(); in this case",
            file_.string());
        return false;
      }
      if (text->find_first_not_of(" \t\r\n") == std::string::npos) return false;
      Data = nlohmann::json::parse(*text).template get<T>();
      return true;
    } catch (const std::exception& error) {
      reporter_.Report(error);
      Files::SetAside(file_);
      return false;
    }
  }

  /// The same, read and parsed on a worker; `loaded` tells how it went.
  Routine TryLoadDataAsync(bool* loaded) {
    const std::function<std::optional<T>()> read = [file = file_]() -> std::optional<T> {
      const auto text = Files::Read(file);
      if (!text || text->find_first_not_of(" \t\r\n") == std::string::npos) return std::nullopt;
      return nlohmann::json::parse(*text).template get<T>();
    };
    std::optional<T> data = co_await Worker(read);
    *loaded = data.has_value();
    if (data) Data = std::move(*data);
  }

 private:
  void ReportThrown(const std::exception_ptr& thrown) {
    try {
      std::rethrow_exception(thrown);
    } catch (const std::exception& error) {
      reporter_.Report(error);
    }
  }

  Workers& workers_;
  CrashReporter& reporter_;
  std::filesystem::path file_;
  bool persisting_ = false;
  bool again_ = false;
  std::shared_ptr<char> alive_ = std::make_shared<char>();
};

/// One record as JSON text under one key of the store.
class ClassSaverToJson {
 public:
  ClassSaverToJson(KeyValueStore& store, std::string fileName) : store_(store), key_(std::move(fileName)) {}

  std::string StoredText() const { return store_.GetText(key_); }
  bool ExistsSerializationFile() const { return !StoredText().empty(); }
  template <class T>
  void SerializingClass(const T& record) {
    store_.SetText(key_, nlohmann::json(record).dump());
  }
  /// Throws when the text is no T; a record that was never stored is T{}.
  template <class T>
  T GetDeserializingClass() const {
    const std::string text = StoredText();
    return text.empty() ? T{} : nlohmann::json::parse(text).template get<T>();
  }

 private:
  KeyValueStore& store_;
  std::string key_;
};

namespace JsonUtility2 {

/// Nothing, and a word to the crash reporter, when the text is no T.
template <class T>
std::optional<T> TryGetFromJson(const std::string& json, CrashReporter& reporter) {
  try {
    return nlohmann::json::parse(json).get<T>();
  } catch (const std::exception& error) {
    reporter.Report(error);
    return std::nullopt;
  }
}

}  // namespace JsonUtility2
