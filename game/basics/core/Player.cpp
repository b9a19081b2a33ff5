#include "game/basics/core/Player.h"

#include "engine/base/Log.h"

void Player::CheckAll() {
  for (Entry* entry : entries_) entry->Check();
}

void Player::Int::Check() {
  const int value = (*this)();
  if (value >= range_.least && value <= range_.most) return;
  Set(value);
  LogWarning("The saved {} was {}; it becomes {}", name_, value, (*this)());
}

void Player::Float::Check() {
  const float value = (*this)();
  if (value >= 0) return;
  Set(value);
  LogWarning("The saved {} was {}; it becomes {}", name_, value, (*this)());
}

std::optional<double> Player::Figure(std::string_view name) const {
  for (const Entry* entry : entries_) {
    if (entry->Name() == name) return entry->Number();
  }
  return std::nullopt;
}
