#pragma once
#include <algorithm>
#include <limits>
#include <string>
#include <type_traits>

#include "engine/base/EnumNames.h"

// For records of the saved game: a single value that is missing or damaged costs nothing else.

/// Takes a saved value if it is of the right kind. No number is so large that one can't count on.
template <class Json, class T>
void TakeValue(const Json& saved, T& value) {
  if constexpr (std::is_same_v<T, bool>) {
    if (saved.is_boolean()) value = saved.template get<bool>();
  } else if constexpr (std::is_same_v<T, std::string>) {
    if (saved.is_string()) value = saved.template get<std::string>();
  } else if constexpr (std::is_enum_v<T>) {
    int number = -1;
    TakeValue(saved, number);
    if (number >= 0 && !EnumName(static_cast<T>(number)).empty()) value = static_cast<T>(number);
  } else if (saved.is_number()) {
    constexpr double most = std::numeric_limits<T>::max() / 2;
    value = static_cast<T>(std::clamp(saved.template get<double>(), -most, most));
  }
}

/// The same for a member of a record.
template <class Json, class T>
void TakeMember(const Json& record, const char* name, T& value) {
  const auto found = record.find(name);
  if (found != record.end()) TakeValue(*found, value);
}
/// The same for a number that is never below `least`.
template <class Json, class T>
void TakeMember(const Json& record, const char* name, T& value, std::type_identity_t<T> least) {
  TakeMember(record, name, value);
  value = std::max(value, least);
}
