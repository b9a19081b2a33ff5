#pragma once
#include "engine/content/Fields.h"
#include "engine/scene/Component.h"
#include "engine/ui/Rect.h"
#include "engine/view/Picture.h"

/// Takes the triangles of one graphic, in units of its rectangle, from its pivot.
class SurfaceBuilder {
 public:
  /// `area`: lower left and upper right corner. `uv` likewise.
  virtual void Picture(glm::vec4 area, glm::vec4 uv, int layer, Colour colour) = 0;
  virtual void Letter(glm::vec4 area, glm::vec4 uv, int layer, Colour colour, Colour outline, float fatter,
                      float wider) = 0;
  virtual void Box(glm::vec4 area, float radius, Colour colour, float outlineWidth = 0, Colour outline = {}) = 0;
  /// Any shape: corners and triangles of your own.
  virtual void Triangles(std::span<const SurfaceVertex> corners, std::span<const std::uint32_t> indices) = 0;

 protected:
  ~SurfaceBuilder() = default;
};

/// Something drawn in its rectangle: a picture, a text, a box. Later siblings lie over earlier ones, children over
/// their parents.
class Graphic : public Component {
 public:
  Colour colour;
  /// Whether a finger on it is kept from what lies behind.
  bool catchesPointer = false;

  void SetColour(Colour value);
  /// Call it when `Build` would give something else than before. Moving, resizing and fading are noticed without.
  void Changed() { changed_ = true; }

  /// Draws itself. Called only when something has changed.
  virtual void Build(SurfaceBuilder& builder) = 0;

  Rect& GetRect() const { return *Object().Get<Rect>(); }

 private:
  friend class CanvasDrawer;
  bool changed_ = true;
};
