#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace Files {

/// The whole file, or nothing when there is none. Throws when it exists and cannot be read.
std::optional<std::string> Read(const std::filesystem::path& path);

/// The same for the player's data, which is handed round: nothing for a link, which leads out of it, a pipe, which
/// never ends, or more than so many bytes, which fill the memory.
std::optional<std::string> ReadOwn(const std::filesystem::path& path, std::uintmax_t most);

/// Writes the file whole: beside the old one, flushed to the disk, then put in its place. A crash leaves either the old
/// file or the new one. Throws when that fails; the old file is then untouched.
void Write(const std::filesystem::path& path, std::string_view content);

/// Keeps a damaged file (or folder) as "NAME.damaged" and says so in the log, so that play goes on from defaults.
void SetAside(const std::filesystem::path& path);

}  // namespace Files
