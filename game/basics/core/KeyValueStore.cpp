#include "game/basics/core/KeyValueStore.h"

#include <charconv>

std::optional<std::int64_t> KeyValueStore::GetLong(std::string_view key) const {
  const std::string text = GetText(key);
  std::int64_t value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (text.empty() || error != std::errc{} || end != text.data() + text.size()) return std::nullopt;
  return value;
}
