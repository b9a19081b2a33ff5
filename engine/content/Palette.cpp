#include "engine/content/Palette.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "engine/base/Files.h"

std::unordered_map<std::string, Colour> ReadPalette(const std::filesystem::path& folder) {
  const std::optional<std::string> text = Files::Read(folder / "palette.json");
  if (!text) throw ContentError("palette.json:1: there is no such file");
  std::unordered_map<std::string, Colour> palette;
  const auto add = [&](const std::string& name, const std::string& value) {
    if (!detail::ParseHexColour(value, palette[name])) {
      throw ContentError(fmt::format("palette.json:1: {} is \"{}\", but must be #rrggbb", name, value));
    }
  };
  try {
    const auto groups = nlohmann::json::parse(*text);
    for (const auto& [group, colours] : groups.items()) {
      for (const auto& [name, value] : colours.items()) {
        if (value.is_string()) {
          add(name, value);
        } else {
          for (const auto& [part, shade] : value.items()) add(name + "." + part, shade);
        }
      }
    }
  } catch (const nlohmann::json::exception& error) {
    throw ContentError(fmt::format("palette.json:1: {}", error.what()));
  }
  return palette;
}
