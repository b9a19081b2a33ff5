#pragma once
#include <filesystem>

#include "engine/base/DateTime.h"

/// The baked content that lies beside the program.
std::filesystem::path ContentFolder();
/// Where a player's data lives: the system's folder for it.
std::filesystem::path PlayerDataFolder();

/// Keeps a second game away from the player's data, as long as it lives. The system ends it with the process.
class FolderLock {
 public:
  /// Throws std::runtime_error when another game has it. A folder that can't be made is no reason not to play.
  explicit FolderLock(const std::filesystem::path& folder);
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;

 private:
  int file_ = -1;
};

/// A folder for one run, gone afterwards.
class TemporaryData {
 public:
  TemporaryData();
  ~TemporaryData();
  TemporaryData(const TemporaryData&) = delete;
  const std::filesystem::path& Path() const { return path_; }

 private:
  std::filesystem::path path_;
};

/// When plays with a false clock begin: the same morning each time.
inline constexpr DateTime PlayStart{
    DateTime::UnixEpochTicks + 20'600 * DateTime::TicksPerDay + DateTime::TicksPerDay / 3, DateTime::Kind::Utc};
