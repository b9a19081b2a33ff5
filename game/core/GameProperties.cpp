#include "game/core/GameProperties.h"

#include <charconv>

#include "engine/base/Log.h"

GameProperties::GameProperties(KeyValueStore& store, Clock& clock) : store_(store), clock_(clock) {
  for (Entry* entry : entries_) entry->Check();
}

void GameProperties::Int::Check() {
  const int value = (*this)();
  if (value >= range_.least && value <= range_.most) return;
  Set(value);
  LogWarning("The saved {} was {}; it becomes {}", name_, value, (*this)());
}

void GameProperties::Float::Check() {
  const float value = (*this)();
  if (value >= 0) return;
  Set(value);
  LogWarning("The saved {} was {}; it becomes {}", name_, value, (*this)());
}

std::optional<double> GameProperties::Figure(std::string_view name) const {
  for (const Entry* entry : entries_) {
    if (entry->Name() == name) return entry->Number();
  }
  return std::nullopt;
}

DateTime GameProperties::Date::operator()() {
  const std::string text = Store().GetText(key_);
  std::int64_t binary = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), binary);
  if (!text.empty() && error == std::errc{} && end == text.data() + text.size()) {
    return DateTime::FromBinary(binary, GetClock().UtcOffsetTicks());
  }
  if (otherwise_ == Otherwise::Minimum) return {};
  const DateTime now = GetClock().Now();
  if (otherwise_ == Otherwise::NowAndKept) Set(now);
  return now;
}

void GameProperties::Date::Set(DateTime value) {
  Store().SetText(key_, std::to_string(value.ToBinary(GetClock().UtcOffsetTicks())));
}
