#include "engine/ui/Styles.h"

#include <algorithm>

#include "engine/base/Log.h"

namespace {

template <class Style>
const Style& Find(const std::vector<Style>& styles, std::string_view name,
                  std::set<std::string, std::less<>>& missing) {
  const auto found = std::ranges::find(styles, name, &Style::name);
  if (found != styles.end()) return *found;
  if (missing.emplace(name).second) LogError("settings/styles.xml:1: there is no style {}", name);
  return styles.front();
}

}  // namespace

const StyleSheet::Text& StyleSheet::FindText(std::string_view name) const {
  return Find(texts, name, missing);
}
const StyleSheet::Panel& StyleSheet::FindPanel(std::string_view name) const {
  return Find(panels, name, missing);
}
