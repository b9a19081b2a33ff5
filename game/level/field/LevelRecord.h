#pragma once
#include <memory>
#include <nlohmann/json.hpp>
#include <optional>

#include "game/level/field/LevelStateHandler.h"

/// What a feature saves with the level in progress, in a file of its own. Its owner changes it in place; each save
/// takes a copy at its moment, which a worker writes.
///
///   LevelRecord<SandSaveData> sand_{state, "json-sand-progress.json"};  // state: LevelStateHandler&
///   sand_->sandSaveData[part].yPositions = heights;
///
/// T needs to_json and from_json for nlohmann::ordered_json, which keeps the order in which fields are written. What
/// must be brought up to date first listens to LevelStateHandler::OnSavingStarted.
template <class T>
class LevelRecord {
 public:
  LevelRecord(LevelStateHandler& state, std::string fileName) : state_(state), fileName_(std::move(fileName)) {
    subscriptions_.On(state_.OnFilesCopied, [this](SavedData::LevelFiles& files) {
      const auto copy = std::make_shared<const T>(Get());
      files.emplace_back(fileName_, [copy] { return nlohmann::ordered_json(*copy).dump(); });
    });
  }

  /// Reads it ahead; a worker may do that while nobody else uses the record. Else it is read when it is first wanted.
  void Load() {
    if (record_) return;
    try {
      const auto text = state_.ReadFile(fileName_);
      wasSaved_ = text && text->find_first_not_of(" \t\r\n") != std::string::npos;
      record_ = wasSaved_ ? nlohmann::ordered_json::parse(*text).template get<T>() : T{};
    } catch (const std::exception& error) {
      damage_ = error.what();
      wasSaved_ = false;
      record_.emplace();
    }
  }

  /// A new one when none was saved, or none that can be read.
  T& Get() {
    Load();
    if (!damage_.empty()) state_.SetFileAside(fileName_, std::exchange(damage_, ""));
    return *record_;
  }
  T* operator->() { return &Get(); }
  T& operator*() { return Get(); }
  /// Whether it was read from a file.
  bool WasSaved() {
    Get();
    return wasSaved_;
  }

 private:
  LevelStateHandler& state_;
  std::string fileName_;
  std::optional<T> record_;
  bool wasSaved_ = false;
  std::string damage_;  // found while reading, until the main thread has told it
  Subscriptions subscriptions_;
};
