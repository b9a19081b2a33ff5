#include "engine/ui/Graphics.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/scene/SceneObject.h"

namespace {

Colour Times(Colour a, Colour b) {
  return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}

/// The largest area of this shape that fits, in the middle.
glm::vec4 Fit(glm::vec4 area, glm::vec2 shape) {
  const glm::vec2 room(area.z - area.x, area.w - area.y);
  if (shape.x <= 0 || shape.y <= 0) return area;
  const glm::vec2 size = shape * std::min(room.x / shape.x, room.y / shape.y);
  const glm::vec2 from = glm::vec2(area.x, area.y) + (room - size) / 2.f;
  return {from, from + size};
}

/// A picture as a pie: corners where its edge turns or the ray ends.
void AddPie(SurfaceBuilder& builder, glm::vec4 area, glm::vec4 uv, Colour colour, float amount) {
  SurfaceVertex like;
  like.colour = PackedColour::Of(colour);
  const auto corner = [&](glm::vec2 share) {  // from the middle, -1 to 1
    SurfaceVertex vertex = like;
    const glm::vec2 at = share * 0.5f + 0.5f;
    vertex.position = glm::vec3(glm::mix(area.x, area.z, at.x), glm::mix(area.y, area.w, at.y), 0);
    vertex.uv = {glm::mix(uv.x, uv.z, at.x), glm::mix(uv.y, uv.w, at.y)};
    return vertex;
  };
  std::vector<SurfaceVertex> corners = {corner({0, 0})};
  std::vector<std::uint32_t> indices;
  constexpr int steps = 32;  // multiples of 8: the corners of the picture are among them
  for (int i = 0; i <= steps; ++i) {
    const float turn = std::min(static_cast<float>(i) / steps, amount);
    const float angle = turn * 2 * std::numbers::pi_v<float>;
    const glm::vec2 way(-std::sin(angle), -std::cos(angle));
    corners.push_back(corner(way / std::max(std::abs(way.x), std::abs(way.y))));
    if (i > 0) indices.insert(indices.end(), {0u, static_cast<std::uint32_t>(i), static_cast<std::uint32_t>(i + 1)});
    if (turn >= amount) break;
  }
  builder.Triangles(corners, indices);
}

}  // namespace

void Image::SetSprite(std::string name) {
  if (sprite.name == name) return;
  sprite.name = std::move(name);
  if (IsActive()) OnEnable();
  Changed();
}

void Image::Build(SurfaceBuilder& builder, glm::vec4 area) {
  const SpritePlace place = assets_.Sprite(sprite.name);
  if (place.size.x <= 0) return;
  glm::vec4 uv(place.area.x, place.area.w, place.area.z, place.area.y);
  if (keepAspect) area = Fit(area, place.size);
  if (fill == Fill::Radial && fillAmount < 1) return AddPie(builder, area, uv, colour, fillAmount);
  if (fill == Fill::Horizontal) {
    area.z = glm::mix(area.x, area.z, fillAmount);
    uv.z = glm::mix(uv.x, uv.z, fillAmount);
  }
  builder.Picture(area, uv, colour);
}

void RawImage::SetTexture(TextureId texture) {
  texture_ = texture;
  Changed();
}
void RawImage::Build(SurfaceBuilder& builder, glm::vec4 area) {
  if (texture_ != TextureId::None) builder.Picture(area, {0, 0, 1, 1}, colour);
}

void Panel::SetStyle(std::string name) {
  if (style.name == name) return;
  style.name = std::move(name);
  Changed();
}
void Panel::SetPressed(float pressed) {
  pressed_ = pressed;
  Changed();
}

void Panel::Build(SurfaceBuilder& builder, glm::vec4 area) {
  const StyleSheet::Panel& look = styles_.FindPanel(style.name);
  const auto moved = [](glm::vec4 box, float y) { return box + glm::vec4(0, y, 0, y); };
  // The object sinks with the face, so the lip rises by the same way and the shade stays where it is.
  const float sunk = 0.7f * look.lip * pressed_;
  if (look.shade > 0) {
    builder.Box(moved(area, sunk - look.lip - look.shade), look.radius,
                styles_.shadeColour.WithAlpha(0.22f * colour.a));
  }
  if (look.lip > 0) builder.Box(moved(area, sunk - look.lip), look.radius, Times(look.edge, colour));
  const Colour face = Times(look.colour, colour);
  if (look.light > 0) {
    const Colour light{glm::mix(face.r, 1.f, 0.38f), glm::mix(face.g, 1.f, 0.38f), glm::mix(face.b, 1.f, 0.38f),
                       face.a};
    builder.Box(area, look.radius, light);
    area.w -= look.light;
  }
  builder.Box(area, look.radius, face, look.frame, Times(look.frameColour, colour));
}

void Gauge::SetAmount(float value) {
  value = std::clamp(value, 0.f, 1.f);
  if (value == amount) return;
  amount = value;
  Changed();
}

void Gauge::Build(SurfaceBuilder& builder, glm::vec4 area) {
  const glm::vec2 centre(area.x + area.z, area.y + area.w);
  const float radius = (std::min(area.z - area.x, area.w - area.y) - thickness) / 2;
  if (track.a > 0) builder.Arc(centre / 2.f, radius, thickness, start, end, track);
  if (amount > 0) builder.Arc(centre / 2.f, radius, thickness, start, start + (end - start) * amount, colour);
}

void Label::SetText(std::string value) {
  if (text == value) return;
  text = std::move(value);
  Changed();
}
void Label::SetStyle(std::string name) {
  if (style.name == name) return;
  style.name = std::move(name);
  Changed();
}
void Label::UseFallbackFont() {
  fallbackFont_ = true;
  Changed();
}
void Label::SetOutlineAlpha(float alpha) {
  outlineAlpha_ = alpha;
  Changed();
}

std::shared_ptr<const TextBlock> Label::LayOut(glm::vec2 box) const {
  TextFormat format;
  format.size = size > 0 ? size : styles_.FindText(style.name).size;
  format.box = box;
  format.align = align;
  format.wraps = wraps;
  format.fallbackFont = fallbackFont_;
  return letters_.Layout(text, format);
}

std::shared_ptr<const TextBlock> Label::Block() const {
  return LayOut(Object().Get<Rect>()->WholeSize());
}

void Label::Build(SurfaceBuilder& builder, glm::vec4 area) {
  if (text.empty()) return;
  const auto block = LayOut({area.z - area.x, area.w - area.y});
  const StyleSheet::Text& look = styles_.FindText(style.name);
  BuildText(builder, *block, look, (size > 0 ? size : look.size) * block->scale, {area.x, area.y}, colour,
            outlineAlpha_);
}

void BuildText(SurfaceBuilder& builder, const TextBlock& block, const StyleSheet::Text& style, float size,
               glm::vec2 origin, Colour tint, float outlineAlpha) {
  const float wider = Letters::Range(style.outline);
  const Colour outline = style.outlineColour.WithAlpha(style.outlineColour.a * outlineAlpha * tint.a);
  const auto placed = [&](const PlacedSign& sign, float lower) {
    return sign.area + glm::vec4(origin, origin) - glm::vec4(0, lower, 0, lower);
  };
  if (style.outline > 0) {  // all outlines first: none lies over a neighbour's face
    const auto addOutlines = [&](float drop) {
      for (const PlacedSign& sign : block.signs) {
        if (sign.isSprite) continue;
        builder.Letter(placed(sign, drop * size), sign.uv, sign.layer, outline, sign.fatter + wider);
      }
    };
    if (style.drop > 0) addOutlines(style.drop);
    addOutlines(0);
  }
  for (const PlacedSign& sign : block.signs) {
    if (sign.isSprite) {
      builder.Picture(placed(sign, 0), sign.uv, Colour{1, 1, 1, tint.a});
      continue;
    }
    const Colour face = Times(sign.hasColour ? sign.colour : style.colour, tint);
    builder.Letter(placed(sign, 0), sign.uv, sign.layer, face, sign.fatter);
  }
}
