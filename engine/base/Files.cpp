#include "engine/base/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <fstream>
#include <system_error>

#include "engine/base/Log.h"

namespace Files {
namespace {

namespace fs = std::filesystem;

[[noreturn]] void Fail(const fs::path& path) {
  throw std::system_error(errno, std::generic_category(), path.filename().string());
}

void Flush(const fs::path& path, int flags) {
  const int file = ::open(path.c_str(), flags);
  if (file < 0) Fail(path);
  const bool flushed = ::fsync(file) == 0;
  ::close(file);
  if (!flushed) Fail(path);
}

}  // namespace

std::optional<std::string> Read(const fs::path& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) {
    if (!fs::exists(path)) return std::nullopt;
    Fail(path);
  }
  std::error_code unknown;  // a pipe has no size
  const auto size = fs::file_size(path, unknown);
  std::string text(unknown ? 0 : static_cast<std::size_t>(size), '\0');
  if (!text.empty() && !file.read(text.data(), static_cast<std::streamsize>(text.size()))) Fail(path);
  text.append(std::istreambuf_iterator<char>(file), {});
  if (file.bad()) Fail(path);
  return text;
}

std::optional<std::string> ReadOwn(const fs::path& path, std::uintmax_t most) {
  std::error_code missing;
  const bool isFile = fs::is_regular_file(fs::symlink_status(path, missing));
  return isFile && fs::file_size(path) <= most ? Read(path) : std::nullopt;
}

void Write(const fs::path& path, std::string_view content) {
  fs::path fresh = path;
  fresh += ".new";
  fs::remove_all(fresh);  // a link there would lead out of the folder
  {
    std::ofstream file(fresh, std::ios::binary | std::ios::trunc);
    if (!file.write(content.data(), static_cast<std::streamsize>(content.size())) || !file.flush()) Fail(fresh);
  }
  Flush(fresh, O_RDONLY);
  fs::rename(fresh, path);
  Flush(path.parent_path().empty() ? fs::path(".") : path.parent_path(), O_RDONLY | O_DIRECTORY);
}

void SetAside(const fs::path& path) {
  fs::path kept = path;
  kept += ".damaged";
  std::error_code error;
  fs::remove_all(kept, error);
  fs::rename(path, kept, error);
  if (error) {
    LogWarning("Damaged {} could not be kept aside: {}", path.filename().string(), error.message());
  } else {
    LogWarning("{} is damaged; it is kept as {}", path.filename().string(), kept.filename().string());
  }
}

}  // namespace Files
