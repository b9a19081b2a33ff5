#pragma once
#include <cstdint>
#include <string>

class Label;

/// How amounts and times are written: K, M, B, T and Q for thousands and more.
namespace TextExtensions {

/// The amount format of nearly everything: 99999, 123.5K, 2.5M.
std::string KmbMaker(float value);
/// A count and its goal: 950/2K.
std::string KmbMaker(float current, float finish);
/// Shorter from 10000 on: 9999, 10.0K.
std::string ShortKmbMaker(float value);
/// Shorter still, from 999 on: 1.0K, 12K, 3M.
std::string SuperShortKmbMaker(float value);
/// As KmbMaker says, but from 999 up rounded as it does.
std::string KmbMakerMinK(std::int64_t value);

/// Minutes and seconds, without whole hours: 02:05.
std::string ToTimeMS(int seconds);
/// Hours, minutes and seconds, without whole days: 13:24:08.
std::string ToBeautifulTimeLeft(std::int64_t seconds);
/// The same with days told as hours: 61:24:08.
std::string ToBeautifulTimeAllHoursLeft(std::int64_t seconds);
/// Whole minutes.
std::string ConvertSecondsToMinute(int seconds);
/// A value of an upgrade with the places that it needs: 1.2, 0.1, 12.
std::string BeautifyFloatMaker(float value);

/// The text of a button that can or can't be pressed.
void Interactable(Label& text, bool on);

}  // namespace TextExtensions

/// Rewards that look round.
namespace IntExtensions {

/// Up to the next ten, larger ones to two leading digits: 47 gives 50, 12345 gives 13000.
std::int64_t GetRoundedUpValue(float value);
/// The same for two and three digits; others lose their fraction.
std::int64_t GetRoundedUpFloatValueForTwoAndThreeDigits(float value);

}  // namespace IntExtensions
