#include "program/Folders.h"

#include <unistd.h>

#include <cstdlib>
#include <stdexcept>
#include <string>

std::filesystem::path ContentFolder() {
  return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
}

std::filesystem::path PlayerDataFolder() {
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return std::filesystem::path(data) / "pelloram";
  if (const char* home = std::getenv("HOME"); home && *home) {
    return std::filesystem::path(home) / ".local/share/pelloram";
  }
  throw std::runtime_error("There is no home folder for the saved game; --data DIR names another one");
}

TemporaryData::TemporaryData() {
  std::string pattern = (std::filesystem::temp_directory_path() / "pelloram-XXXXXX").string();
  if (!::mkdtemp(pattern.data())) throw std::runtime_error("There is no room for temporary files");
  path_ = pattern;
}
TemporaryData::~TemporaryData() {
  std::error_code ignored;
  std::filesystem::remove_all(path_, ignored);
}
