#pragma once
#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "game/basics/core/SaveRepair.h"

/// The saves on the disk: a folder each, with rising numbers, and a one-line file "current" that names the valid one.
/// Nothing ever changes a valid save. Players hand saves round: nothing in them leads out of them.
class SaveFolders {
 public:
  /// Throws std::filesystem::filesystem_error when the folder can be neither found nor made.
  explicit SaveFolders(std::filesystem::path folder);

  /// All saves go, and nothing else that lies there.
  static void Clear(const std::filesystem::path& folder);

  /// Where the valid save lies; empty before the first one.
  std::filesystem::path Valid() const { return valid_ == 0 ? std::filesystem::path() : Path(valid_); }
  /// The valid save, in which the one before it mends what is damaged. Without a store when neither has one.
  SaveFiles Read();
  /// Keeps a damaged file for a look later, until the next one that finds damage, and says so in the log.
  void KeepAside(const std::filesystem::path& path, std::string_view text);

  /// A save's texts by their paths below its folder. Each is made when it is written.
  using Texts = std::vector<std::pair<std::filesystem::path, std::function<std::string()>>>;
  /// Writes them as one save and makes it the valid one. Throws when that fails; the one before then stays valid, and
  /// nothing is left of the new one. One thread at a time.
  void Write(const Texts& texts);

 private:
  std::filesystem::path Path(int number) const { return folder_ / std::to_string(number); }

  std::filesystem::path folder_;
  std::set<int> numbers_;
  int valid_ = 0;  // 0: none
  bool hasKeptAside_ = false;
};
