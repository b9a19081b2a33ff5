#include "engine/ui/Rect.h"

#include <algorithm>

namespace {

struct Preset {
  std::string_view name;
  Anchors anchors;
};

constexpr float Middle = 0.5f;
const Preset Presets[] = {
    {"center", {{Middle, Middle}, {Middle, Middle}}},
    {"top", {{Middle, 1}, {Middle, 1}}},
    {"bottom", {{Middle, 0}, {Middle, 0}}},
    {"left", {{0, Middle}, {0, Middle}}},
    {"right", {{1, Middle}, {1, Middle}}},
    {"topLeft", {{0, 1}, {0, 1}}},
    {"topRight", {{1, 1}, {1, 1}}},
    {"bottomLeft", {{0, 0}, {0, 0}}},
    {"bottomRight", {{1, 0}, {1, 0}}},
    {"stretch", {{0, 0}, {1, 1}}},
    {"stretchTop", {{0, 1}, {1, 1}}},
    {"stretchMiddle", {{0, Middle}, {1, Middle}}},
    {"stretchBottom", {{0, 0}, {1, 0}}},
    {"stretchLeft", {{0, 0}, {0, 1}}},
    {"stretchCenter", {{Middle, 0}, {Middle, 1}}},
    {"stretchRight", {{1, 0}, {1, 1}}},
};

}  // namespace

bool FieldTypeOf<Anchors>::Parse(std::string_view text, Anchors& anchors) {
  for (const Preset& preset : Presets) {
    if (preset.name != text) continue;
    anchors = preset.anchors;
    return true;
  }
  float values[4];
  if (!detail::ParseNumbers(text, values, 4)) return false;
  anchors = {{values[0], values[1]}, {values[2], values[3]}};
  return true;
}

void Rect::SetAnchors(Anchors value) {
  anchors = value;
  Place();
}
void Rect::SetPosition(glm::vec2 value) {
  position = value;
  Place();
}
void Rect::SetSize(glm::vec2 value) {
  size = value;
  Place();
}

glm::vec2 Rect::LowerLeftOffset() const {
  return position - size * pivot;
}
glm::vec2 Rect::UpperRightOffset() const {
  return position + size * (1.f - pivot);
}
void Rect::SetOffsets(glm::vec2 lowerLeft, glm::vec2 upperRight) {
  size = upperRight - lowerLeft;
  position = lowerLeft + size * pivot;
  Place();
}

Rect* Rect::ParentRect() const {
  SceneObject* parent = Object().Parent();
  if (!parent) return nullptr;
  return parent->Get<Rect>();
}

glm::vec2 Rect::WholeSize() const {
  if (anchors.min == anchors.max) return size;
  const Rect* parent = ParentRect();
  return parent ? size + (anchors.max - anchors.min) * parent->WholeSize() : size;
}

glm::vec4 Rect::Area() const {
  const glm::vec2 whole = WholeSize();
  const glm::vec2 lowerLeft = -whole * pivot;
  return {lowerLeft, lowerLeft + whole};
}

std::array<glm::vec3, 4> Rect::WorldCorners() const {
  const glm::vec4 area = Area();
  const Pose pose = Object().WorldPose();
  const auto corner = [&](float x, float y) {
    return pose.position + pose.rotation * (pose.scale * glm::vec3(x, y, 0));
  };
  return {corner(area.x, area.y), corner(area.x, area.w), corner(area.z, area.w), corner(area.z, area.y)};
}

glm::vec3 Rect::WorldMiddle() const {
  const auto corners = WorldCorners();
  return (corners[0] + corners[2]) / 2.f;
}

glm::vec2 Rect::AnchorPoint() const {
  const Rect* parent = ParentRect();
  if (!parent) return {0, 0};
  const glm::vec2 hold = anchors.min + (anchors.max - anchors.min) * pivot;
  return parent->WholeSize() * (hold - parent->pivot);
}

void Rect::Place() {
  const glm::vec2 place = AnchorPoint() + position;
  Object().PlaceQuietly({place, Object().LocalPosition().z});
}

void Rect::PositionWasSet() {
  position = glm::vec2(Object().LocalPosition()) - AnchorPoint();
}
