#pragma once
#include <atomic>
#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <utility>
#include <vector>

/// The saves on the disk: a folder each, with rising numbers, and a one-line file "current" that names the valid one.
/// Nothing ever changes a valid save.
class SaveFolders {
 public:
  /// Throws std::filesystem::filesystem_error when the folder can be neither found nor made.
  explicit SaveFolders(std::filesystem::path folder);

  /// The last one without damage; before it only one whose store can be read. Damaged ones are kept aside. Empty when
  /// there is none.
  void ChooseValid();
  /// Any thread. Empty before the first save.
  std::filesystem::path Valid() const;

  /// A save's texts by their paths below its folder. Each is made when it is written.
  using Texts = std::vector<std::pair<std::filesystem::path, std::function<std::string()>>>;
  /// Writes them as one save and makes it the valid one. Throws when that fails; the one before then stays valid, and
  /// nothing is left of the new one. One thread at a time.
  void Write(const Texts& texts);

  static constexpr std::string_view Store = "store.json";  // the file that each save has

 private:
  enum class Condition { Whole, Playable, Lost };
  Condition Look(int number) const;
  std::filesystem::path Path(int number) const { return folder_ / std::to_string(number); }

  std::filesystem::path folder_;
  std::set<int> numbers_;
  std::atomic<int> valid_ = 0;  // 0: none
};
