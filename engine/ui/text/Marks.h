#pragma once
#include <unicode/unistr.h>

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Fields.h"

/// Stands in a text where a picture is.
inline constexpr char16_t SpriteSign = 0xFFFC;

/// A text without its marks, and what they said.
struct MarkedText {
  struct Span {
    std::size_t first = 0, last = 0;  // UTF-16 units of `text`
    std::string value;
  };
  icu::UnicodeString text;
  std::vector<std::size_t> lineBreaks;  // a line begins at each
  std::vector<Span> colours;            // #rrggbb
  std::vector<Span> links;
  std::vector<Span> sprites;

  bool ColourAt(std::size_t place, Colour& colour) const;
  const Span* LinkAt(std::size_t place) const;
  std::string SpriteAt(std::size_t place) const;
};

/// What is no mark of ours stays as it is. Damaged UTF-8 becomes replacement signs.
MarkedText ReadMarks(std::string_view text);
