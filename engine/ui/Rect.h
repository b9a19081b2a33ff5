#pragma once
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include "engine/content/Fields.h"
#include "engine/scene/SceneObject.h"

/// Where a rectangle holds on to its parent, as shares of the parent's size from its lower left corner.
/// Written as a name (center, top, topLeft, left, stretch, stretchTop, stretchLeft ...) or as four numbers.
struct Anchors {
  glm::vec2 min{0.5f};
  glm::vec2 max{0.5f};
  friend bool operator==(const Anchors&, const Anchors&) = default;
};

template <>
struct FieldTypeOf<Anchors> {
  static bool Parse(std::string_view text, Anchors& anchors);
  static constexpr FieldType Make() { return detail::PlainType<Anchors, Parse>("anchors such as topLeft or stretch"); }
};

/// Makes its object a part of the interface: a rectangle that keeps its place in the one above, in canvas units, x to
/// the right and y up. The object's place in the world follows, and placing the object moves the rectangle.
class Rect final : public Component, public PlaceKeeper {
 public:
  Anchors anchors;
  glm::vec2 pivot{0.5f};     // the point of the rectangle that `position` places, as shares of its size
  glm::vec2 position{0};     // of the pivot, from the anchor point
  glm::vec2 size{100, 100};  // beyond the distance of the anchors: the whole size when they are one point
  FIELDS(anchors, pivot, position, size)

  /// Moves what is drawn, with all below, and nothing else: a pressed button sinks.
  glm::vec2 shift{0};

  void SetAnchors(Anchors value);
  void SetPosition(glm::vec2 value);
  void SetSize(glm::vec2 value);
  /// Distances from the parent's anchor points to the lower left and the upper right corner.
  glm::vec2 LowerLeftOffset() const;
  glm::vec2 UpperRightOffset() const;
  void SetOffsets(glm::vec2 lowerLeft, glm::vec2 upperRight);

  /// Width and height as they come out.
  glm::vec2 WholeSize() const;
  /// Lower left and upper right corner, from the pivot.
  glm::vec4 Area() const;
  /// The corners in the world: lower left, upper left, upper right, lower right.
  std::array<glm::vec3, 4> WorldCorners() const;
  glm::vec3 WorldMiddle() const;
  Rect* ParentRect() const;

  /// Brings the object to where the rectangle is. The interface does it each frame from the canvas down; call it to
  /// know places at once after a parent has changed its size.
  void Place() override;

  void OnWake() override { Place(); }
  void PositionWasSet() override;

 private:
  glm::vec2 AnchorPoint() const;  // from the parent's pivot
};
