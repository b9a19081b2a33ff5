#include "engine/ui/ModelView.h"

#include "engine/view/ModelBounds.h"

void ModelView::OnDisable() {
  texture_ = {};
  drawn_.Clear();
}

void ModelView::Prepare(glm::vec4 area, float pixels) {
  const glm::ivec2 size = glm::clamp(glm::ivec2(glm::ceil(glm::vec2(area.z - area.x, area.w - area.y) * pixels)),
                                     glm::ivec2(1), renderer_.ScreenSize());
  if (texture_.Size() != size) texture_ = DrawnTexture(renderer_, size);
  Shot shot{from, to, fieldOfView, shadowSize, {}};
  shot.root.rotation = FromEuler({0, angle, 0});
  if (fits > 0) Fit(shot, (area.z - area.x) / (area.w - area.y));
  view_.DrawAlone(Object(), shot, texture_, drawn_);
}

/// From the same side, but at their middle, and as near as they allow.
void ModelView::Fit(Shot& shot, float aspect) const {
  const std::optional<Bounds> models = FindModelBounds(Object(), &Object());
  if (!models) return;
  const glm::vec3 ahead = glm::normalize(to - from);
  const glm::vec3 right = glm::normalize(glm::cross(glm::vec3(0, 1, 0), ahead)), up = glm::cross(ahead, right);
  const float distance = glm::length(models->Size()) * 4;
  shot.shadowSize = glm::length(models->Size());
  shot.to = shot.root.rotation * models->Centre();
  shot.from = shot.to - ahead * distance;
  float widest = 0;  // tangent of the angle from the middle to the upper edge
  for (int i = 0; i < 8; ++i) {
    const glm::vec3 sides(i & 1 ? 0.5f : -0.5f, i & 2 ? 0.5f : -0.5f, i & 4 ? 0.5f : -0.5f);
    const glm::vec3 corner = shot.root.rotation * (models->Size() * sides);
    const float depth = distance + glm::dot(corner, ahead);
    widest =
        std::max({widest, std::abs(glm::dot(corner, up)) / depth, std::abs(glm::dot(corner, right)) / depth / aspect});
  }
  shot.fieldOfView = glm::degrees(2 * std::atan(widest / fits));
}
