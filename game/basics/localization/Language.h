#pragma once
#include <string_view>

/// The languages that the game speaks.
enum class Language {
  English = 0,
  Russian = 1,
  Spanish = 2,
  German = 3,
  French = 4,
  Italian = 5,
  Portuguese = 6,
  Chinese = 7,
  Japanese = 8,
  Korean = 9,
  Thai = 10,
};
inline constexpr int LanguageCount = 11;

/// By the name that a device gives to its language, a tag, a code or a number. English for all others.
Language LanguageOf(std::string_view systemLanguage);
/// The file of its texts: "en" for content/texts/en.txt.
std::string_view CodeOf(Language language);
