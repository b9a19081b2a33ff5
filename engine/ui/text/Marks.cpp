#include "engine/ui/text/Marks.h"

namespace {

const MarkedText::Span* SpanAt(const std::vector<MarkedText::Span>& spans, std::size_t place) {
  for (auto span = spans.rbegin(); span != spans.rend(); ++span) {
    if (place >= span->first && place < span->last) return &*span;
  }
  return nullptr;
}

/// The text between double quotes, or what follows the equals sign.
std::string ValueOf(std::string_view mark) {
  mark.remove_prefix(std::min(mark.size(), mark.find('=') + 1));
  if (mark.size() > 1 && mark.front() == '"') mark = mark.substr(1, mark.rfind('"') - 1);
  return std::string(mark);
}

}  // namespace

bool MarkedText::ColourAt(std::size_t place, Colour& colour) const {
  const Span* span = SpanAt(colours, place);
  return span && detail::ParseHexColour(span->value, colour);
}
const MarkedText::Span* MarkedText::LinkAt(std::size_t place) const {
  return SpanAt(links, place);
}
std::string MarkedText::SpriteAt(std::size_t place) const {
  const Span* span = SpanAt(sprites, place);
  return span ? span->value : std::string();
}

MarkedText ReadMarks(std::string_view text) {
  MarkedText marked;
  const auto add = [&](std::string_view part) {
    marked.text += icu::UnicodeString::fromUTF8(icu::StringPiece(part.data(), static_cast<std::int32_t>(part.size())));
  };
  const auto here = [&] { return static_cast<std::size_t>(marked.text.length()); };
  constexpr std::size_t open = static_cast<std::size_t>(-1);
  const auto close = [&](std::vector<MarkedText::Span>& spans) {
    for (auto span = spans.rbegin(); span != spans.rend(); ++span) {
      if (span->last != open) continue;
      span->last = here();
      return;
    }
  };
  while (!text.empty()) {
    const std::size_t next = text.find_first_of("<\n");
    add(text.substr(0, next));
    if (next == std::string_view::npos) break;
    text.remove_prefix(next);
    if (text.front() == '\n') {
      marked.lineBreaks.push_back(here());
      text.remove_prefix(1);
      continue;
    }
    const std::size_t end = text.find('>');
    const std::string_view mark = end == std::string_view::npos ? std::string_view() : text.substr(1, end - 1);
    if (mark.starts_with('#')) {
      marked.colours.push_back({here(), open, std::string(mark)});
    } else if (mark.starts_with("link=")) {
      marked.links.push_back({here(), open, ValueOf(mark)});
    } else if (mark.starts_with("sprite ")) {
      marked.sprites.push_back({here(), here() + 1, ValueOf(mark)});
      marked.text += static_cast<char16_t>(SpriteSign);
    } else if (mark == "/color") {
      close(marked.colours);
    } else if (mark == "/link") {
      close(marked.links);
    } else {
      add(text.substr(0, 1));
      text.remove_prefix(1);
      continue;
    }
    text.remove_prefix(end + 1);
  }
  return marked;
}
