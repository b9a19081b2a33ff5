#include "engine/ui/text/Capitals.h"

#include <unicode/locid.h>
#include <unicode/unistr.h>

std::string InCapitals(const std::string& text) {
  std::string capitals;
  icu::UnicodeString::fromUTF8(text).toUpper(icu::Locale::getRoot()).toUTF8String(capitals);
  return capitals;
}
