#include "game/basics/core/Properties.h"

#include "engine/base/Log.h"

void Properties::Int::Check() {
  const int value = (*this)();
  if (value >= range_.least && value <= range_.most) return;
  Set(value);
  LogWarning("The saved {} was {}; it becomes {}", name_, value, (*this)());
}

void Properties::Amount::Check() {
  const double value = (*this)();
  if (value >= 0 && value <= Most) return;
  Set(value);
  LogWarning("The saved {} was {}; it becomes {}", name_, value, (*this)());
}

std::optional<double> Properties::Figure(std::string_view name) const {
  for (const Entry* entry : entries_) {
    if (entry->Name() == name) return entry->Number();
  }
  return std::nullopt;
}

bool Properties::Day::IsOver() const {
  const auto day = Store().GetLong(key_);
  if (!day) return true;
  const std::int64_t ahead = DateTime::DayFromBinary(*day).Ticks() - GetClock().Now().Date().Ticks();
  return ahead < 0 || ahead > DateTime::TicksPerDay;
}
void Properties::Day::SetToday() {
  if (IsOver()) Store().SetLong(key_, GetClock().Now().DayToBinary());
}

std::optional<double> Properties::Moment::SecondsAgo() const {
  const auto moment = Store().GetLong(key_);
  if (!moment) return std::nullopt;
  return GetClock().Now().SecondsSince(DateTime::FromBinary(*moment, GetClock().UtcOffsetTicks()));
}
int Properties::Moment::DaysAgo() const {
  return static_cast<int>(std::max(0.0, SecondsAgo().value_or(0)) / (24 * 3600));
}
void Properties::Moment::SetNow(double later) {
  Store().SetLong(key_, GetClock().Now().PlusSeconds(later).ToBinary(GetClock().UtcOffsetTicks()));
}
