#pragma once
#include <fmt/format.h>

#include <nlohmann/json.hpp>
#include <optional>

#include "engine/base/Log.h"
#include "engine/base/Routine.h"
#include "game/basics/core/Properties.h"
#include "game/basics/core/SavedData.h"
#include "platform/CrashReporter.h"

/// One record in one JSON file of the saved game, so that it is always of the same moment as the wallet.
///
///   DataToJsonSaverLoader<GarageRecord> file_{saved, reporter, "garage-data", "car-parts-data.json"};
///   if (!file_.TryLoadData()) {
///     file_.Data = FirstGarage();
///     file_.Save();
///   }
///
/// T needs to_json and from_json for nlohmann::ordered_json, which keeps the order in which fields are written. Each
/// field keeps its kind: RepairSave takes a text where a number stood, or a null, for damage and brings the old value
/// back. One that is empty is left out, or written as an empty value of its kind.
template <class T>
class DataToJsonSaverLoader {
 public:
  DataToJsonSaverLoader(SavedData& saved, CrashReporter& reporter, std::string_view folderLocation,
                        std::string_view fileName)
      : saved_(saved), reporter_(reporter), path_(fmt::format("{}/{}", folderLocation, fileName)) {}

  /// Loading replaces it, saving writes it.
  T Data{};

  /// As it is now, with everything else that is saved; asks for a save soon.
  void Save() {
    try {
      const std::string text = nlohmann::ordered_json(Data).dump();
      if (text.find("\":null") != text.npos) reporter_.Report(path_ + " holds a null: it will be taken for damage");
      saved_.WriteFile(path_, text);
    } catch (const std::exception& error) {
      reporter_.Report(error);
    }
  }

  /// False when there is no file, or none that can be read: the caller then makes its first data and saves it.
  bool TryLoadData() {
    const auto text = FindText();
    return text && Take(Read(*text));
  }
  /// The same for large records: parsed on a worker. `loaded` tells how it went.
  Routine TryLoadDataAsync(bool* loaded) {
    *loaded = false;
    const auto text = FindText();
    if (!text) co_return;
    const std::function<Result()> read = [copy = *text] { return Read(copy); };
    const Result result = co_await Worker(read);
    *loaded = Take(result);
  }
  /// The same where older versions kept the record. It moves into the file.
  bool TryMoveFrom(Properties::Text& old) {
    const std::string text = old();
    if (IsBlank(text)) return false;
    const Result result = Read(text);
    if (!result.record) {
      reporter_.Report(result.error);
      return false;
    }
    Data = *result.record;
    Save();
    old.Delete();
    return true;
  }

 private:
  struct Result {
    std::optional<T> record;
    std::string error;
  };

  static bool IsBlank(const std::string& text) { return text.find_first_not_of(" \t\r\n") == std::string::npos; }
  std::optional<std::string> FindText() const {
    auto text = saved_.ReadFile(path_);
    if (!text) {
      LogInfo("No such file in the location: {}, your script should create default data and call Save(); in this case",
              path_);
    }
    return text && IsBlank(*text) ? std::nullopt : text;
  }
  static Result Read(const std::string& text) {
    try {
      return {nlohmann::ordered_json::parse(text).template get<T>(), ""};
    } catch (const std::exception& error) {
      return {std::nullopt, error.what()};
    }
  }
  bool Take(const Result& result) {
    if (result.record) {
      Data = *result.record;
    } else {
      reporter_.Report(result.error);
      saved_.SetFileAside(path_);
    }
    return result.record.has_value();
  }

  SavedData& saved_;
  CrashReporter& reporter_;
  std::string path_;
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
