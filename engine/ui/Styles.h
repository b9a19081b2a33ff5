#pragma once
#include <string>
#include <vector>

#include "engine/content/Fields.h"

/// How texts and panels look, by name: settings/styles.xml. Lengths in canvas units, but outlines of texts in em.
struct StyleSheet {
  struct Text {
    std::string name;
    float size = 42;
    Colour colour;
    float outline = 0;  // em
    Colour outlineColour;
    float drop = 0;  // em by which the outline is repeated lower, so that letters look thick
    FIELDS(name, size, colour, outline, outlineColour, drop)
  };
  struct Panel {
    std::string name;
    Colour colour;
    float radius = 42;
    float lip = 0;  // how far the edge shows below the face
    Colour edge;
    float shade = 0;  // how far a soft shade reaches below that
    float light = 0;  // height of a light line along the top
    float frame = 0;  // width of a frame round the face
    Colour frameColour;
    FIELDS(name, colour, radius, lip, edge, shade, light, frame, frameColour)
  };
  std::vector<Text> texts;
  std::vector<Panel> panels;
  Colour shadeColour;
  FIELDS(texts, panels, shadeColour)

  /// Throw ContentError for an unknown name.
  const Text& FindText(std::string_view name) const;
  const Panel& FindPanel(std::string_view name) const;
};
