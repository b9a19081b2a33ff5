#pragma once
#include <set>
#include <string>
#include <vector>

#include "engine/content/Fields.h"

struct TextStyleRows {
  static constexpr std::string_view File = "settings/styles.xml", Rows = "texts";
};
struct PanelStyleRows {
  static constexpr std::string_view File = "settings/styles.xml", Rows = "panels";
};
using TextStyle = RowName<TextStyleRows>;
using PanelStyle = RowName<PanelStyleRows>;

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
  RULES(!texts.empty(), !panels.empty())

  /// For a name that only code knows, and the file no more, the first style stands in. The log tells of it once.
  const Text& FindText(std::string_view name) const;
  const Panel& FindPanel(std::string_view name) const;
  mutable std::set<std::string, std::less<>> missing;
};
