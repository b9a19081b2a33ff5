#include "game/basics/localization/Texts.h"

#include <fmt/format.h>

#include <sstream>

#include "engine/base/EnumNames.h"
#include "engine/base/Files.h"
#include "engine/scene/Device.h"
#include "engine/ui/text/Letters.h"

namespace {

constexpr std::string_view GameKeys[] = {
#define TEXT(Key) #Key,
    GAME_TEXTS(TEXT)
#undef TEXT
};
constexpr std::string_view PackageKeys[] = {
#define TEXT(Key) #Key,
    PACKAGE_TEXTS(TEXT)
#undef TEXT
};

std::size_t IndexOf(std::span<const std::string_view> keys, std::string_view key) {
  return static_cast<std::size_t>(std::find(keys.begin(), keys.end(), key) - keys.begin());
}

/// Writes out \n, \\ and \uXXXX.
std::string Unescaped(std::string_view text) {
  std::string plain;
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] != '\\' || i + 1 == text.size()) {
      plain += text[i];
    } else if (text[++i] == 'n') {
      plain += '\n';
    } else if (text[i] == 'u' && i + 4 < text.size()) {
      const auto sign = static_cast<unsigned>(std::stoul(std::string(text.substr(i + 1, 4)), nullptr, 16));
      plain += static_cast<char>(0xE0 | sign >> 12);  // all of them lie above U+0800
      plain += static_cast<char>(0x80 | (sign >> 6 & 0x3F));
      plain += static_cast<char>(0x80 | (sign & 0x3F));
      i += 4;
    } else {
      plain += text[i];
    }
  }
  return plain;
}

/// "* **": the places of values, in their order.
std::string MarksOf(std::string_view text) {
  std::string marks;
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] != '*') continue;
    const bool isSecond = i + 1 < text.size() && text[i + 1] == '*';
    marks += isSecond ? "** " : "* ";
    i += isSecond;
  }
  return marks;
}

}  // namespace

/// One file of texts, checked line by line.
class TextFile {
 public:
  TextFile(Content& content, Language language, const TextFile* english)
      : path_(fmt::format("texts/{}.txt", CodeOf(language))), english_(english) {
    const auto text = Files::Read(content.Folder() / path_);
    if (!text) throw ContentError(path_ + ":1: there is no such file");
    std::istringstream lines(*text);
    int number = 0;
    for (std::string line; std::getline(lines, line);) ReadLine(line, ++number);
    Complete("game", GameKeys, game_, number);
    Complete("package", PackageKeys, package_, number);
    faults_.Throw();
  }

  void Fill(ILocalizedUI& texts) const {
    for (std::size_t i = 0; i < texts.package_.size(); ++i) texts.package_[i] = package_[i].text;
  }
  void Fill(ILocalizedGame& texts) const {
    Fill(static_cast<ILocalizedUI&>(texts));
    for (std::size_t i = 0; i < texts.game_.size(); ++i) {
      texts.game_[i] = game_[i].text;
      const std::size_t twin = IndexOf(PackageKeys, GameKeys[i]);
      if (twin < texts.package_.size()) texts.package_[twin] = game_[i].text;
    }
  }

 private:
  struct Entry {
    std::string text;
    int line = 0;
  };
  using Entries = std::vector<Entry>;

  void ReadLine(const std::string& line, int number) {
    if (line.empty() || line[0] == '#') return;
    if (line[0] == '[') {
      isGame_ = line == "[game]";
      if (!isGame_ && line != "[package]") faults_.Add(path_, number, "there are only [game] and [package]");
      return;
    }
    const std::size_t sign = line.find(" = ");
    if (sign == std::string::npos) return faults_.Add(path_, number, "expected KEY = TEXT");
    const std::string key = line.substr(0, sign);
    const std::span<const std::string_view> keys =
        isGame_ ? std::span<const std::string_view>(GameKeys) : std::span<const std::string_view>(PackageKeys);
    const std::size_t index = IndexOf(keys, key);
    if (index == keys.size()) return faults_.Add(path_, number, fmt::format("nobody asks for a text {}", key));
    Entry& entry = (isGame_ ? game_ : package_)[index];
    if (entry.line > 0) return faults_.Add(path_, number, fmt::format("{} stands in line {} already", key, entry.line));
    entry = {Unescaped(std::string_view(line).substr(sign + 3)), number};
    if (entry.text.empty()) faults_.Add(path_, number, fmt::format("{} is empty", key));
    if (!english_) return;
    const std::string wanted = MarksOf((isGame_ ? english_->game_ : english_->package_)[index].text);
    if (MarksOf(entry.text) != wanted) {
      faults_.Add(path_, number,
                  fmt::format("{} needs the value marks {}as in English", key, wanted.empty() ? "away, " : wanted));
    }
  }

  void Complete(std::string_view section, std::span<const std::string_view> keys, const Entries& entries, int last) {
    for (std::size_t i = 0; i < keys.size(); ++i) {
      if (entries[i].line == 0) faults_.Add(path_, last, fmt::format("[{}] lacks {}", section, keys[i]));
    }
  }

  std::string path_;
  const TextFile* english_;
  ContentFaults faults_;
  bool isGame_ = true;
  Entries game_ = Entries(std::size(GameKeys));
  Entries package_ = Entries(std::size(PackageKeys));
};

namespace {

template <class Texts>
std::unique_ptr<Texts> ReadTexts(Content& content, Language language) {
  auto texts = std::make_unique<Texts>();
  const TextFile english(content, Language::English, nullptr);
  if (language == Language::English) {
    english.Fill(*texts);
  } else {
    TextFile(content, language, &english).Fill(*texts);
  }
  return texts;
}

}  // namespace

const std::string* ILocalizedGame::Find(std::string_view key) const {
  if (const std::size_t index = IndexOf(GameKeys, key); index < game_.size()) return &game_[index];
  if (const std::size_t index = IndexOf(PackageKeys, key); index < package_.size()) return &package_[index];
  return nullptr;
}

bool ILocalizedGame::HasText(std::string_view key) {
  return IndexOf(GameKeys, key) < std::size(GameKeys) || IndexOf(PackageKeys, key) < std::size(PackageKeys);
}

std::string WithValues(std::string text, std::string_view first, std::string_view second) {
  const auto replace = [&](std::string_view mark, std::string_view value) {
    for (std::size_t at = 0; (at = text.find(mark, at)) != std::string::npos; at += value.size()) {
      text.replace(at, mark.size(), value);
    }
  };
  if (!second.empty()) replace("**", second);
  replace("*", first);
  return text;
}

std::unique_ptr<ILocalizedGame> ReadGameTexts(Content& content, Language language) {
  return ReadTexts<ILocalizedGame>(content, language);
}
std::unique_ptr<ILocalizedUI> ReadPackageTexts(Content& content, Language language) {
  return ReadTexts<ILocalizedUI>(content, language);
}

void BindLocalizedGame(Container& container) {
  container.Single<ILocalizedGame>([](Container& services) {
    const Language language = LanguageOf(services.Get<Device>().SystemLanguage());
    services.Get<Letters>().SetLanguage(std::string(EnumName(language)));
    return ReadGameTexts(services.Get<Content>(), language);
  });
  container.Single<ILocalizedUI>([](Container& services) {
    return ReadPackageTexts(services.Get<Content>(), LanguageOf(services.Get<Device>().SystemLanguage()));
  });
}
