#include "game/basics/ui/GameTitle.h"

#include "game/basics/localization/Language.h"

std::string GameTitle::SpriteFor(const Device& device) {
  switch (LanguageOf(device.SystemLanguage())) {
    case Language::Chinese:
      return "title/chinese";
    case Language::Japanese:
      return "title/japanese";
    case Language::Korean:
      return "title/korean";
    case Language::Thai:
      return "title/thai";
    case Language::Spanish:
      return "title/spanish";
    default:
      return "title/english";
  }
}
