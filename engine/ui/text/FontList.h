#pragma once
#include <string>
#include <vector>

#include "engine/content/Fields.h"

/// fonts/fonts.xml: see there.
struct FontList {
  struct Face {
    std::string name;
    std::string file;  // below the system's folder of fonts
    int index = 0;     // of the face in a collection file
    std::string package;
    float fatter = 0;         // em, on each side
    bool drawsAlone = false;  // also has Latin letters and digits, for labels in the fallback font
    FIELDS(name, file, index, package, fatter, drawsAlone)
  };
  struct Language {
    std::string name;
    std::string texts;
    std::vector<std::string> faces;
    FIELDS(name, texts, faces)
  };
  std::vector<Face> faces;
  std::vector<Language> languages;
  FIELDS(faces, languages)
};

/// Letters are drawn 48 pixels high as distance fields; the distance reaches 8 pixels to both sides of an edge.
inline constexpr int LetterPixels = 48;
inline constexpr int LetterSpread = 8;
