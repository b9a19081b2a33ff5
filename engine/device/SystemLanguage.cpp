#include "engine/device/SystemLanguage.h"

#include <algorithm>

namespace {

struct Language {
  std::string_view code;
  std::string_view name;
};

constexpr Language Languages[] = {
    {"af", "Afrikaans"}, {"ar", "Arabic"},     {"eu", "Basque"},        {"be", "Belarusian"},    {"bg", "Bulgarian"},
    {"ca", "Catalan"},   {"cs", "Czech"},      {"da", "Danish"},        {"nl", "Dutch"},         {"en", "English"},
    {"et", "Estonian"},  {"fo", "Faroese"},    {"fi", "Finnish"},       {"fr", "French"},        {"de", "German"},
    {"el", "Greek"},     {"he", "Hebrew"},     {"hu", "Hungarian"},     {"is", "Icelandic"},     {"id", "Indonesian"},
    {"it", "Italian"},   {"ja", "Japanese"},   {"ko", "Korean"},        {"lv", "Latvian"},       {"lt", "Lithuanian"},
    {"nb", "Norwegian"}, {"no", "Norwegian"},  {"nn", "Norwegian"},     {"pl", "Polish"},        {"pt", "Portuguese"},
    {"ro", "Romanian"},  {"ru", "Russian"},    {"sr", "SerboCroatian"}, {"hr", "SerboCroatian"}, {"sk", "Slovak"},
    {"sl", "Slovenian"}, {"es", "Spanish"},    {"sv", "Swedish"},       {"th", "Thai"},          {"tr", "Turkish"},
    {"uk", "Ukrainian"}, {"vi", "Vietnamese"}, {"hi", "Hindi"},
};

}  // namespace

std::string LanguageOfLocale(std::string_view locale) {
  const std::string_view code = locale.substr(0, locale.find_first_of("_-."));
  if (code == "zh") {
    const bool traditional = locale.find("TW") != std::string_view::npos ||
                             locale.find("HK") != std::string_view::npos ||
                             locale.find("Hant") != std::string_view::npos;
    return traditional ? "ChineseTraditional" : "ChineseSimplified";
  }
  const auto found = std::find_if(std::begin(Languages), std::end(Languages),
                                  [&](const Language& language) { return language.code == code; });
  return found == std::end(Languages) ? "Unknown" : std::string(found->name);
}
