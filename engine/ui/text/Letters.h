#pragma once
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Content.h"
#include "engine/view/Assets.h"

enum class TextAlign { Left, Center, Right };

/// How a text fills its place. Lengths in canvas units.
struct TextFormat {
  float size = 42;   // of the letters, em
  glm::vec2 box{0};  // width and height of the place; 0: no limit on that side
  TextAlign align = TextAlign::Center;
  bool wraps = true;          // a long text may continue on the next line, if that leaves its letters larger
  bool fallbackFont = false;  // the language's last face first
  friend bool operator==(const TextFormat&, const TextFormat&) = default;
};

/// One sign in its place, from the lower left corner of the box (from the first line's start when there is no box).
struct PlacedSign {
  glm::vec4 area{0};  // lower left and upper right corner
  glm::vec4 uv{0};    // likewise
  int layer = 0;
  bool isSprite = false;  // a picture in the line; otherwise a letter
  bool hasColour = false;
  Colour colour;     // when it has one of its own
  float fatter = 0;  // share of the distance range
};

struct TextBlock {
  std::vector<PlacedSign> signs;
  glm::vec2 size{0};  // as it came out
  float scale = 1;    // against the size that was asked for
  struct Link {       // one for each line that it reaches over
    std::string id;
    glm::vec4 area{0};
  };
  std::vector<Link> links;
};

/// Places texts. Marks in a text: <#rrggbb>...</color>, <link="id">...</link>, <sprite name="Coin">; a line feed begins
/// a line. The same text in the same format is laid out once.
class Letters {
 public:
  virtual ~Letters() = default;

  /// By the language's English name; decides which faces draw it and where lines may break.
  virtual void SetLanguage(const std::string& language) = 0;
  virtual std::shared_ptr<const TextBlock> Layout(std::string_view text, const TextFormat& format) = 0;
  /// Whether a face of the current language can draw the sign.
  virtual bool HasSign(char32_t sign) const = 0;

  /// What an em is in the distance range of the letters: outlines are given in em.
  static float Range(float em);
};

/// Gives the letters to the renderer.
std::unique_ptr<Letters> MakeLetters(Content& content, Assets& assets, Renderer& renderer);
