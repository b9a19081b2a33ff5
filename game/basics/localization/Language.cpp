#include "game/basics/localization/Language.h"

#include <algorithm>
#include <vector>

#include "engine/base/EnumNames.h"

namespace {

struct Known {
  std::string_view code;
  std::vector<std::string_view> tags;
};

const Known Languages[] = {
    {"en", {"English", "en-EN", "en", "0"}},
    {"ru", {"Russian", "ru-RU", "ru", "1"}},
    {"es", {"Spanish", "es-ES", "es", "2"}},
    {"de", {"German", "de-DE", "de", "3"}},
    {"fr", {"French", "fr-FR", "fr", "4"}},
    {"it", {"Italian", "it-IT", "it", "5"}},
    {"pt", {"Portuguese", "pt-PT", "pt", "6"}},
    {"zh", {"Chinese", "ChineseSimplified", "ChineseTraditional", "zh-TW", "7"}},
    {"ja", {"Japanese", "ja-JP", "ja", "8"}},
    {"ko", {"Korean", "ko-KR", "ko", "9"}},
    {"th", {"Thai", "th-TH", "th", "10"}},
};
static_assert(std::size(Languages) == LanguageCount && EnumName(static_cast<Language>(LanguageCount)).empty(),
              "each language needs its line here, and LanguageCount counts it");

}  // namespace

Language LanguageOf(std::string_view systemLanguage) {
  for (int i = 0; i < LanguageCount; ++i) {
    const auto& tags = Languages[i].tags;
    if (std::find(tags.begin(), tags.end(), systemLanguage) != tags.end()) return static_cast<Language>(i);
  }
  return Language::English;
}

std::string_view CodeOf(Language language) {
  return Languages[static_cast<int>(language)].code;
}
