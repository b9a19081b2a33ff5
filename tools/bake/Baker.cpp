#include "tools/bake/Baker.h"

#include <fmt/format.h>

#include <cerrno>
#include <cstring>
#include <fstream>

#include "engine/base/Files.h"
#include "engine/content/Palette.h"

namespace fs = std::filesystem;

Baker::Baker(fs::path source, fs::path target)
    : source_(std::move(source)), target_(std::move(target)), palette_(ReadPalette(source_)) {
  constexpr std::string_view ground = ".grass";
  for (const auto& [name, colour] : palette_) {
    if (name.ends_with(ground)) seasons_.push_back(name.substr(0, name.size() - ground.size()));
  }
  changed_ = std::max(fs::last_write_time(source_ / "palette.json"), fs::last_write_time("/proc/self/exe"));
}

bool Baker::IsStale(const std::string& output, const std::string& input) const {
  std::error_code missing;
  const auto made = fs::last_write_time(target_ / output, missing);
  return missing || made < changed_ || made < fs::last_write_time(source_ / input);
}

void Baker::Write(const std::string& output, std::string_view bytes) {
  Keep(output);
  fs::create_directories((target_ / output).parent_path());
  const fs::path fresh = target_ / (output + ".new");
  std::ofstream file(fresh, std::ios::binary);
  file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  file.close();
  if (!file) throw std::runtime_error(fmt::format("{} cannot be written: {}", output, std::strerror(errno)));
  fs::rename(fresh, target_ / output);
}

void Baker::Copy(const std::string& file) {
  Keep(file);
  std::error_code missing;
  if (fs::last_write_time(target_ / file, missing) >= fs::last_write_time(source_ / file) && !missing) return;
  Write(file, Files::Read(source_ / file).value());
}

void Baker::RemoveLeftovers() const {
  std::vector<fs::path> gone;
  for (const auto& entry : fs::recursive_directory_iterator(target_)) {
    if (entry.is_regular_file() && !kept_.contains(fs::relative(entry.path(), target_))) gone.push_back(entry.path());
  }
  for (const fs::path& file : gone) fs::remove(file);
}

const ContentFile& Baker::Read(const std::string& path) {
  const auto found = files_.find(path);
  if (found != files_.end()) return found->second;
  return files_[path] = ReadElements(source_, path);
}

bool Baker::HasFile(std::string_view folder, std::string_view name, std::string_view ending) {
  return fs::exists(source_ / folder / (std::string(name) + std::string(ending)));
}

bool Baker::LookUpColour(std::string_view name, Colour& colour) {
  const auto found = palette_.find(std::string(name));
  if (found != palette_.end()) colour = found->second;
  return found != palette_.end();
}

void CopyTexts(Baker& baker) {
  for (const auto& entry : fs::recursive_directory_iterator(baker.Source())) {
    if (entry.is_regular_file()) baker.Copy(fs::relative(entry.path(), baker.Source()));
  }
}
