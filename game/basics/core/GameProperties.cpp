#include "game/basics/core/GameProperties.h"

bool GameProperties::Day::IsOver() const {
  const auto day = Store().GetLong(key_);
  return !day || GetClock().Now().Date() > DateTime::DayFromBinary(*day);
}
void GameProperties::Day::SetToday() {
  if (IsOver()) Store().SetLong(key_, GetClock().Now().DayToBinary());
}

std::optional<double> GameProperties::Moment::SecondsAgo() const {
  const auto moment = Store().GetLong(key_);
  if (!moment) return std::nullopt;
  return GetClock().Now().SecondsSince(DateTime::FromBinary(*moment, GetClock().UtcOffsetTicks()));
}
int GameProperties::Moment::DaysAgo() const {
  return static_cast<int>(std::max(0.0, SecondsAgo().value_or(0)) / (24 * 3600));
}
void GameProperties::Moment::SetNow(double later) {
  Store().SetLong(key_, GetClock().Now().PlusSeconds(later).ToBinary(GetClock().UtcOffsetTicks()));
}
