#pragma once
#include <string>
#include <string_view>

/// The English name of the language of a locale such as "de_DE" or "zh-TW"; "Unknown" when the game has no name for it.
std::string LanguageOfLocale(std::string_view locale);
