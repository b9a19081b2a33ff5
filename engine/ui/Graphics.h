#pragma once
#include <memory>
#include <string>

#include "engine/ui/Graphic.h"
#include "engine/ui/Styles.h"
#include "engine/ui/text/Letters.h"
#include "engine/view/Assets.h"

/// A sprite, whole or in part.
class Image final : public Graphic {
 public:
  explicit Image(Assets& assets) : assets_(assets) {}

  enum class Fill { Whole, Horizontal, Radial };

  SpriteName sprite;
  bool keepAspect = true;
  Fill fill = Fill::Whole;
  float fillAmount = 1;  // 0 to 1; horizontal from the left, radial clockwise from the bottom
  FIELDS(colour, catchesPointer, sprite, keepAspect, fill, fillAmount)
  RULES(fillAmount >= 0 && fillAmount <= 1)

  void SetSprite(std::string name);
  void OnEnable() override { sheet_ = assets_.HoldSheet(sprite.name); }
  void OnDisable() override { sheet_.reset(); }
  TextureId Texture() const override { return sheet_ ? sheet_->texture : TextureId::None; }
  void Build(SurfaceBuilder& builder, glm::vec4 area) override;

 private:
  Assets& assets_;
  std::shared_ptr<const SpriteSheet> sheet_;
};

/// A texture that was drawn during play.
class RawImage final : public Graphic {
 public:
  FIELDS(colour, catchesPointer)
  void SetTexture(TextureId texture);
  TextureId Texture() const override { return texture_; }
  void Build(SurfaceBuilder& builder, glm::vec4 area) override;

 private:
  TextureId texture_ = TextureId::None;
};

/// A rounded box in one of the styles.
class Panel final : public Graphic {
 public:
  explicit Panel(StyleSheet& styles) : styles_(styles) {}

  PanelStyle style{"panel"};
  FIELDS(colour, catchesPointer, style)

  void SetStyle(std::string name);
  /// From 0 to 1: how far the face has sunk into its lip.
  void SetPressed(float pressed);
  float Lip() const { return styles_.FindPanel(style.name).lip; }
  void Build(SurfaceBuilder& builder, glm::vec4 area) override;

 private:
  StyleSheet& styles_;
  float pressed_ = 0;
};

/// A plain area of one colour, or of two that run into each other.
class Shade final : public Graphic {
 public:
  Colour lower;
  FIELDS(colour, catchesPointer, lower)
  void Build(SurfaceBuilder& builder, glm::vec4 area) override { builder.Shade(area, lower, colour); }
};

/// A dial or ring. The whole of it runs from `start` to `end`, in turns, clockwise from the bottom.
class Gauge final : public Graphic {
 public:
  float start = 0.15f;
  float end = 0.85f;
  float thickness = 22;
  float amount = 1;          // 0 to 1
  Colour track{0, 0, 0, 0};  // what is not filled
  FIELDS(colour, catchesPointer, start, end, thickness, amount, track)
  RULES(end > start, thickness > 0)

  void SetAmount(float value);
  void Build(SurfaceBuilder& builder, glm::vec4 area) override;
};

/// A text in one of the styles. Too long a text shrinks, then wraps.
class Label final : public Graphic {
 public:
  Label(Letters& letters, StyleSheet& styles) : letters_(letters), styles_(styles) {}

  std::string text;
  TextStyle style{"label"};
  TextAlign align = TextAlign::Center;
  float size = 0;  // 0: the style's
  bool wraps = true;
  FIELDS(colour, catchesPointer, text, style, align, size, wraps)

  void SetText(std::string value);
  const std::string& Text() const { return text; }
  void SetStyle(std::string name);
  /// For languages whose letters the usual font lacks.
  void UseFallbackFont();
  /// Of the outline; 1 as the style gives it.
  void SetOutlineAlpha(float alpha);
  std::shared_ptr<const TextBlock> Block() const;
  void Build(SurfaceBuilder& builder, glm::vec4 area) override;

 private:
  std::shared_ptr<const TextBlock> LayOut(glm::vec2 box) const;

  Letters& letters_;
  StyleSheet& styles_;
  float outlineAlpha_ = 1;
  bool fallbackFont_ = false;
};

/// Draws a laid-out text in a style, from `origin`.
void BuildText(SurfaceBuilder& builder, const TextBlock& block, const StyleSheet::Text& style, float size,
               glm::vec2 origin, Colour tint, float outlineAlpha);
