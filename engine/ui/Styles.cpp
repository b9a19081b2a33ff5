#include "engine/ui/Styles.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

template <class Style>
const Style& Find(const std::vector<Style>& styles, std::string_view name) {
  const auto found = std::find_if(styles.begin(), styles.end(), [&](const Style& style) { return style.name == name; });
  if (found == styles.end()) throw ContentError(fmt::format("settings/styles.xml:1: there is no style {}", name));
  return *found;
}

}  // namespace

const StyleSheet::Text& StyleSheet::FindText(std::string_view name) const {
  return Find(texts, name);
}
const StyleSheet::Panel& StyleSheet::FindPanel(std::string_view name) const {
  return Find(panels, name);
}
