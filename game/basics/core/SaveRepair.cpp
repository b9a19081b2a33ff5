#include "game/basics/core/SaveRepair.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <optional>

#include "game/basics/core/JsonValues.h"

namespace {

using Json = nlohmann::ordered_json;

constexpr int Deepest = 64;            // lists within lists: whoever copies or prints them calls itself
constexpr std::size_t FarthestUp = 8;  // places that an entry of a list has moved since the save before

bool IsBlank(std::string_view text) {
  return text.find_first_not_of(" \t\r\n") == std::string_view::npos;
}

bool IsTooDeep(std::string_view json) {
  int depth = 0;
  bool isInText = false;
  for (std::size_t i = 0; i < json.size(); ++i) {
    const char sign = json[i];
    if (isInText && sign == '\\') ++i;
    if (sign == '"') isInText = !isInText;
    if (isInText) continue;
    if ((sign == '[' || sign == '{') && ++depth > Deepest) return true;
    if (sign == ']' || sign == '}') --depth;
  }
  return false;
}

/// Nothing for what can't be worked with.
std::optional<Json> Parse(const std::string& text) {
  if (IsTooDeep(text)) return std::nullopt;
  Json json = Json::parse(text, nullptr, false);
  return json.is_discarded() ? std::nullopt : std::optional(std::move(json));
}

/// The same for a store that holds the text of another file.
std::optional<Json> ParseFile(std::string_view path, const std::string& text) {
  std::optional<Json> json = Parse(text);
  if (json && path == StoreFile && !json->contains("int")) return std::nullopt;
  return json;
}

/// A file where a folder belongs, or a folder where a file does: no save could be written beside it.
bool IsInTheWay(std::string_view path) {
  return !path.ends_with(".json") || path.find(".json/") != std::string_view::npos;
}

std::string TextOf(const SaveFiles& save, std::string_view path) {
  const auto found = save.find(path);
  return found == save.end() ? std::string() : found->second;
}

bool IsSameKind(const Json& a, const Json& b) {
  return a.type() == b.type() || (a.is_number() && b.is_number());
}

// ---- single values

std::size_t CountSameMembers(const Json& a, const Json& b) {
  std::size_t count = 0;
  if (!a.is_object() || !b.is_object()) return count;
  for (const auto& [key, value] : a.items()) {
    const auto found = b.find(key);
    count += found != b.end() && *found == value;
  }
  return count;
}

/// What an entry of a list was before: the most alike, for those ahead of it may have gone since.
const Json* FindBefore(const Json& list, const Json& entry, std::size_t place) {
  const Json* best = nullptr;
  std::size_t most = 0;
  for (std::size_t i = place; i < std::min(list.size(), place + FarthestUp); ++i) {
    const std::size_t same = CountSameMembers(list[i], entry);
    if (best && same <= most) continue;
    best = &list[i];
    most = same;
  }
  return best;
}

/// Whether it is a list whose entries are known by their places, as those of vehicles are: most are what they were.
bool HasSamePlaces(const Json& list, const Json& before) {
  std::size_t same = 0;
  for (std::size_t i = 0; i < std::min(list.size(), before.size()); ++i) same += list[i] == before[i];
  return list.size() == before.size() && same * 2 >= list.size();
}

/// True when something had to be taken from `before`, which may be damaged itself.
bool Repair(Json& value, const Json& before);

/// Some texts hold a record of their own.
bool RepairText(Json& text, const std::string& before) {
  const auto& now = text.get_ref<const std::string&>();
  if (!before.starts_with('{') || IsBlank(now)) return false;
  const std::optional<Json> known = Parse(before);
  if (!known) return false;
  std::optional<Json> record = Parse(now);
  if (record && !Repair(*record, *known)) return false;
  text = record ? record->dump() : before;
  return true;
}

bool Repair(Json& value, const Json& before) {
  if (value == before || before.is_null()) return false;
  if (!IsSameKind(value, before)) {
    value = before;
    return true;
  }
  if (value.is_string()) return RepairText(value, before.get_ref<const std::string&>());
  bool isRepaired = false;
  if (value.is_object()) {
    for (const auto& [key, old] : before.items()) {
      if (const auto found = value.find(key); found != value.end()) isRepaired |= Repair(*found, old);
    }
  } else if (value.is_array()) {
    const bool keepsPlaces = HasSamePlaces(value, before);
    for (std::size_t i = 0; i < value.size(); ++i) {
      const Json* old = FindBefore(before, value[i], i);
      if (old && (keepsPlaces || IsSameKind(value[i], *old))) isRepaired |= Repair(value[i], *old);
    }
  }
  return isRepaired;
}

// ---- the level

bool IsOfLevel(std::string_view path) {
  return path.starts_with(LevelFolder);
}

/// All entries of a level's list are made alike: any known one shows what they look like.
bool HasFormOf(const Json& value, const Json& known) {
  if (!IsSameKind(value, known)) return false;
  if (value.is_array() && !value.empty()) {
    const Json& first = known.empty() ? value[0] : known[0];
    for (const Json& entry : value) {
      if (!HasFormOf(entry, first) || (entry.is_object() && entry.size() != first.size())) return false;
    }
  } else if (value.is_object()) {
    for (const auto& [key, member] : value.items()) {
      const auto found = known.find(key);
      if (!HasFormOf(member, found == known.end() ? member : *found)) return false;
    }
  }
  return true;
}

/// The one short line about the level. A cut one is shorter than it was.
bool IsWholeLine(std::string_view text, std::string_view known) {
  const auto isSign = [](char sign) { return sign >= ' ' && sign <= '~'; };
  return !IsBlank(text) && text.size() >= known.size() && std::ranges::all_of(text, isSign);
}

/// `known` is the file in another save, or empty.
bool IsWhole(std::string_view path, const std::string& text, const std::string& known) {
  if (!path.ends_with(".json")) return IsWholeLine(text, known);
  const std::optional<Json> json = Parse(text), form = Parse(known);
  return json && HasFormOf(*json, form ? *form : *json);
}

/// The level's files that aren't as they should be, compared with those of another save.
SaveFiles DamagedLevelFiles(const SaveFiles& save, const SaveFiles& known) {
  SaveFiles damaged;
  for (const auto& [path, text] : save) {
    if (IsOfLevel(path) && !IsWhole(path, text, TextOf(known, path))) damaged[path] = text;
  }
  for (const auto& [path, text] : known) {
    if (IsOfLevel(path) && !save.contains(path)) damaged[path];
  }
  return damaged;
}

/// Nothing without a store.
std::optional<double> LevelIndexOf(const SaveFiles& save) {
  const std::optional<Json> store = ParseFile(StoreFile, TextOf(save, StoreFile));
  if (!store) return std::nullopt;
  double level = 0;
  TakeMember(store->at("int"), "LevelIndex", level);
  return level;
}

/// The level of the save before, if it is the same one and whole; else none.
void TakeLevel(SaveFiles& save, const SaveFiles& before) {
  std::erase_if(save, [](const auto& file) { return IsOfLevel(file.first); });
  if (LevelIndexOf(save) != LevelIndexOf(before) || !DamagedLevelFiles(before, {}).empty()) return;
  std::ranges::copy_if(before, std::inserter(save, save.end()), [](const auto& file) { return IsOfLevel(file.first); });
}

}  // namespace

SaveFiles RepairSave(SaveFiles& save, const SaveFiles& before) {
  SaveFiles damaged;
  const bool hasStore = LevelIndexOf(save).has_value();
  for (const auto& [path, old] : before) {
    if (IsOfLevel(path) || IsInTheWay(path) || TextOf(save, path) == old) continue;
    const std::optional<Json> known = ParseFile(path, old);
    if (!known) continue;
    std::string& text = save[path];
    std::optional<Json> json = ParseFile(path, text);
    if (json && !Repair(*json, *known)) continue;
    damaged[path] = std::exchange(text, json ? json->dump() : old);
  }
  std::erase_if(save, [&damaged](const auto& file) {
    const auto& [path, text] = file;
    if (IsOfLevel(path) || (!IsInTheWay(path) && ParseFile(path, text))) return false;
    return damaged.insert(file).second;
  });

  const bool isThere = std::ranges::any_of(save, [](const auto& file) { return IsOfLevel(file.first); });
  SaveFiles level = isThere ? DamagedLevelFiles(save, before) : SaveFiles();
  if (!level.empty() || !hasStore) TakeLevel(save, before);  // without its own store it would be of another moment
  damaged.merge(level);
  return damaged;
}
