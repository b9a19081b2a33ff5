#include "game/basics/core/TextExtensions.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/ui/Graphics.h"
#include "game/basics/core/ImageExtensions.h"

namespace {

/// Halves away from zero; `places` is 0 or 1.
std::string Fixed(double value, int places) {
  const double scale = places == 0 ? 1 : 10;
  const double rounded = std::round(value * scale) / scale;
  return fmt::format("{:.{}f}", rounded == 0 ? 0 : rounded, places);
}

/// Divided as single precision, rounded as double.
std::string Scaled(float value, float unit, int places, std::string_view sign) {
  return Fixed(RoundEven(static_cast<double>(value / unit), 1), places).append(sign);
}

std::string Whole(float value) {
  return Fixed(RoundEven(static_cast<double>(value)), 0);
}

std::string ShortFormat(float value) {
  if (value < 1000) return Whole(value);
  if (value < 1e6f) return Scaled(value, 1e3f, 0, "K");
  return TextExtensions::KmbMaker(value);
}

int GetIntegralDigitsCount(float value) {
  return static_cast<int>(std::to_string(static_cast<std::int64_t>(value)).size());
}

}  // namespace

namespace TextExtensions {

std::string KmbMaker(float value) {
  if (value < 100'000) return Whole(value);
  if (value < 1e6f) return Scaled(value, 1e3f, 1, "K");
  if (value < 1e9f) return Scaled(value, 1e6f, 1, "M");
  if (value < 1e12f) return Scaled(value, 1e9f, 1, "B");
  if (value < 1e15f) return Scaled(value, 1e12f, 1, "T");
  return Scaled(value, 1e15f, 1, "Q");
}

std::string KmbMaker(float current, float finish) {
  return ShortFormat(current) + "/" + ShortFormat(finish);
}

std::string ShortKmbMaker(float value) {
  if (value < 10'000) return Scaled(value, 1, 0, "");
  if (value < 100'000) return Scaled(value, 1e3f, 1, "K");
  return KmbMaker(value);
}

std::string SuperShortKmbMaker(float value) {
  if (value < 999) return Scaled(value, 1, 0, "");
  if (value < 10'000) return Scaled(value, 1e3f, 1, "K");
  if (value < 1e6f) return Scaled(value, 1e3f, 0, "K");
  if (value < 1e9f) return Scaled(value, 1e6f, 0, "M");
  return KmbMaker(value);
}

std::string KmbMakerMinK(std::int64_t value) {
  const auto single = static_cast<float>(value);
  return value > 999 ? KmbMaker(single) : Whole(single);
}

std::string ToTimeMS(int seconds) {
  return fmt::format("{:02}:{:02}", seconds / 60 % 60, seconds % 60);
}
std::string ToBeautifulTimeLeft(std::int64_t seconds) {
  return ToBeautifulTimeAllHoursLeft(seconds % (24 * 3600));
}
std::string ToBeautifulTimeAllHoursLeft(std::int64_t seconds) {
  return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}
std::string ConvertSecondsToMinute(int seconds) {
  return std::to_string(static_cast<int>(std::floor(static_cast<double>(seconds) / 60)));
}

std::string BeautifyFloatMaker(float value) {
  if (value == 0) return "0";
  int places = 0;
  for (double size = std::abs(static_cast<double>(value)); size < 1; size *= 10) ++places;
  return fmt::format("{}", static_cast<float>(RoundEven(static_cast<double>(value), std::max(places - 1, 1))));
}

void Interactable(Label& text, bool on) {
  text.SetColour(on ? Colour{} : Colors::Disabled);
  text.SetOutlineAlpha(on ? 1 : 0.5f);
}

}  // namespace TextExtensions

namespace IntExtensions {

std::int64_t GetRoundedUpValue(float value) {
  const int digits = GetIntegralDigitsCount(value);
  const double division = digits < 4 ? 10 : std::pow(10., digits - 2);
  return static_cast<std::int64_t>(std::ceil(static_cast<double>(value) / division) * division);
}

std::int64_t GetRoundedUpFloatValueForTwoAndThreeDigits(float value) {
  const int digits = GetIntegralDigitsCount(value);
  return digits == 2 || digits == 3 ? GetRoundedUpValue(value) : static_cast<std::int64_t>(value);
}

}  // namespace IntExtensions
