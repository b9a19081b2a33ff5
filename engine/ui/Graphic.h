#pragma once
#include <span>
#include <vector>

#include "engine/content/Fields.h"
#include "engine/scene/Component.h"
#include "engine/ui/Rect.h"
#include "engine/view/Picture.h"

/// Takes the triangles of one graphic, in units of its rectangle, from its pivot. Areas are lower left and upper right
/// corner.
class SurfaceBuilder {
 public:
  void Picture(glm::vec4 area, glm::vec4 uv, Colour colour);
  /// `fatter` is a share of the letters' distance range.
  void Letter(glm::vec4 area, glm::vec4 uv, int layer, Colour colour, float fatter);
  void Box(glm::vec4 area, float radius, Colour colour, float outlineWidth = 0, Colour outline = {});
  /// A box whose colour runs from the lower to the upper edge.
  void Shade(glm::vec4 area, Colour lower, Colour upper);
  /// With round ends; start and end in turns, clockwise from the bottom.
  void Arc(glm::vec2 centre, float radius, float thickness, float start, float end, Colour colour);
  /// Any shape: corners and triangles of your own.
  void Triangles(std::span<const SurfaceVertex> corners, std::span<const std::uint32_t> indices);
  /// For those in plain colours.
  static SurfaceVertex Corner(glm::vec2 place, Colour colour);

  std::vector<SurfaceVertex> corners;
  std::vector<std::uint32_t> indices;

 private:
  void Quad(glm::vec4 area, glm::vec4 uv, const SurfaceVertex& like);
};

/// Something drawn in its rectangle: a picture, a text, a box. Later siblings lie over earlier ones, children over
/// their parents.
class Graphic : public Component {
 public:
  Colour colour;
  /// Keeps a finger on it from what lies behind.
  bool catchesPointer = false;

  void SetColour(Colour value) {
    colour = value;
    Changed();
  }
  /// Call it when `Build` would give something else than before. A new size is noticed without.
  void Changed() { changed_ = true; }

  /// Draws itself; called only when something has changed.
  virtual void Build(SurfaceBuilder& builder, glm::vec4 area) = 0;
  /// For what draws a texture of its own: called before each picture in which it can be seen. `pixels`: of the screen
  /// for one unit.
  virtual void Prepare(glm::vec4 /*area*/, float /*pixels*/) {}
  /// Pictures come from here instead of the sprites. While it is awaited, neither the graphic is drawn nor a screen
  /// that has just been opened.
  virtual TextureId Texture() const { return TextureId::None; }

  /// The triangles for this area, built anew when needed.
  const SurfaceBuilder& Built(glm::vec4 area);

 private:
  SurfaceBuilder built_;
  glm::vec4 builtArea_{0};
  bool changed_ = true;
};
