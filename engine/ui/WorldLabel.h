#pragma once
#include <memory>
#include <string>

#include "engine/ui/Styles.h"
#include "engine/ui/text/Letters.h"
#include "engine/view/ViewSystem.h"

/// A text on a board in the world, seen from where its object's z axis comes from: turned by 90 0 0 it lies on the
/// ground.
class WorldLabel final : public Component, private Drawable {
 public:
  WorldLabel(ViewSystem& view, Letters& letters, StyleSheet& styles)
      : view_(view), letters_(letters), styles_(styles) {}

  std::string text;
  TextStyle style{"sign"};
  float size = 1;   // of the letters, units
  float width = 0;  // a longer text shrinks; 0: no limit
  Colour colour;
  FIELDS(text, style, size, width, colour)
  RULES(size > 0, width >= 0)

  void SetText(std::string value);
  const std::string& Text() const { return text; }
  void SetColour(Colour value) { colour = value; }

  void OnEnable() override { view_.Add(static_cast<Drawable&>(*this)); }
  void OnDisable() override { view_.Remove(static_cast<Drawable&>(*this)); }

 private:
  void Draw(ViewSystem& view) override;

  ViewSystem& view_;
  Letters& letters_;
  StyleSheet& styles_;
};
