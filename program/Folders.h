#pragma once
#include <filesystem>

#include "engine/base/DateTime.h"

/// The baked content that lies beside the program.
std::filesystem::path ContentFolder();
/// Where a player's data lives: the system's folder for it.
std::filesystem::path PlayerDataFolder();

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
