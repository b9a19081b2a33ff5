#include "game/showroom/pieces/Fitting.h"

#include <glm/gtc/constants.hpp>

void BannerFitter::OnEnable() {
  const float height = ads_->BannerHeight();
  if (height == 0) return;
  Rect& rect = *Object().Get<Rect>();
  rect.SetOffsets({rect.LowerLeftOffset().x, (height + offsetFromBanner) / ui_.Scale()}, rect.UpperRightOffset());
}

void SafeAreaFitter::Apply() {
  const glm::vec4 insets = ui_.SafeInsets();
  const glm::vec2 whole = ui_.CanvasSize();
  Rect& rect = *Object().Get<Rect>();
  Anchors anchors = rect.anchors;
  if (bot) anchors.min = glm::vec2(insets.x, insets.y) / whole;
  if (top) anchors.max = 1.f - glm::vec2(insets.z, insets.w) / whole;
  rect.SetAnchors(anchors);
}

void RawImagePreserveAspect::OnEnable() {
  Rect& rect = *Object().Get<Rect>();
  rect.SetSize(glm::vec2(std::min(rect.size.x, rect.size.y)));
}

namespace {

glm::vec2 OnCircle(int index, int count, float radius) {
  const float angle = glm::two_pi<float>() / static_cast<float>(count) * static_cast<float>(index);
  return radius * glm::vec2(std::sin(angle), std::cos(angle));
}

}  // namespace

void ByCircleSpawner::Spawn() {
  for (int i = 0; i < numObjects; ++i) {
    content_.Create(objectToSpawn, Object()).Get<Rect>()->SetPosition(OnCircle(i, numObjects, radius));
  }
}

void ByCircleSpawner::SpawnObjectsByCircleWithCenterDirection(Rect& rect, int index, float radius, int count) {
  const float turn = 360.f / static_cast<float>(count) * static_cast<float>(index);
  rect.Object().SetLocalRotation(FromEuler({0, 0, -turn}));
  rect.SetPosition(OnCircle(index, count, radius));
}

void SetAnchor(Rect& rect, AnchorPresets preset, int offsetX, int offsetY) {
  rect.SetPosition({offsetX, offsetY});
  const auto at = [&](glm::vec2 low, glm::vec2 high) { rect.SetAnchors({low, high}); };
  switch (preset) {
    case AnchorPresets::Ignore:
    case AnchorPresets::BottomStretch:
      return;
    case AnchorPresets::TopLeft:
      return at({0, 1}, {0, 1});
    case AnchorPresets::TopCenter:
      return at({0.5f, 1}, {0.5f, 1});
    case AnchorPresets::TopRight:
      return at({1, 1}, {1, 1});
    case AnchorPresets::MiddleLeft:
      return at({0, 0.5f}, {0, 0.5f});
    case AnchorPresets::MiddleCenter:
      return at({0.5f, 0.5f}, {0.5f, 0.5f});
    case AnchorPresets::MiddleRight:
      return at({1, 0.5f}, {1, 0.5f});
    case AnchorPresets::BottomLeft:
      return at({0, 0}, {0, 0});
    case AnchorPresets::BottomCenter:
      return at({0.5f, 0}, {0.5f, 0});
    case AnchorPresets::BottomRight:
      return at({1, 0}, {1, 0});
    case AnchorPresets::VertStretchLeft:
      return at({0, 0}, {0, 1});
    case AnchorPresets::VertStretchRight:
      return at({1, 0}, {1, 1});
    case AnchorPresets::VertStretchCenter:
      return at({0.5f, 0}, {0.5f, 1});
    case AnchorPresets::HorStretchTop:
      return at({0, 1}, {1, 1});
    case AnchorPresets::HorStretchMiddle:
      return at({0, 0.5f}, {1, 0.5f});
    case AnchorPresets::HorStretchBottom:
      return at({0, 0}, {1, 0});
    case AnchorPresets::StretchAll:
      return at({0, 0}, {1, 1});
  }
}
