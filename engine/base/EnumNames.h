#pragma once
#include <array>
#include <optional>
#include <string_view>
#include <type_traits>
#include <utility>

/// Names of enum values, as written in the code. Values from -1 to 120 have names; an enum with higher ones says so:
///   template <> inline constexpr int HighestEnumValue<Kind> = 300;
template <class Enum>
inline constexpr int HighestEnumValue = 120;

namespace detail {

inline constexpr int FirstEnumValue = -1;

template <auto Value>
constexpr std::string_view ValueName() {
  constexpr std::string_view text = __PRETTY_FUNCTION__;
  constexpr std::size_t start = text.find("Value = ") + 8;
  std::string_view name = text.substr(start, text.find_first_of(";]", start) - start);
  if (name.front() == '(' || name.front() == '-' || (name.front() >= '0' && name.front() <= '9')) return {};
  return name.substr(name.rfind(':') + 1);
}

template <class Enum, int... Values>
constexpr auto NamesOf(std::integer_sequence<int, Values...>) {
  return std::array<std::string_view, sizeof...(Values)>{ValueName<static_cast<Enum>(Values + FirstEnumValue)>()...};
}

template <class Enum>
inline constexpr auto EnumNames = NamesOf<Enum>(std::make_integer_sequence<int, HighestEnumValue<Enum> + 2>());

}  // namespace detail

/// Empty for a value that the enum does not name.
template <class Enum>
constexpr std::string_view EnumName(Enum value) {
  const int index = static_cast<int>(value) - detail::FirstEnumValue;
  if (index < 0 || index >= static_cast<int>(detail::EnumNames<Enum>.size())) return {};
  return detail::EnumNames<Enum>[static_cast<std::size_t>(index)];
}

template <class Enum>
constexpr std::optional<Enum> EnumFromName(std::string_view name) {
  int value = detail::FirstEnumValue;
  for (const std::string_view known : detail::EnumNames<Enum>) {
    if (!known.empty() && known == name) return static_cast<Enum>(value);
    ++value;
  }
  return std::nullopt;
}
