#include "game/level/tutorials/TutorialPathView.h"

#include <array>

#include "engine/ui/Graphic.h"

namespace {

constexpr float LineRim = 0.15f;
constexpr float ArrowsApart = 1.15f;
constexpr float ArrowSpeed = 1.4f;  // units a second
constexpr float LineHeight = 0.1f;  // above the ground

/// An arrow's two arms, its point at `y`.
void AddArrow(SurfaceBuilder& builder, float y, float reach, Colour colour) {
  constexpr float thick = 0.2f;
  const auto corner = [colour](float x, float y) { return SurfaceBuilder::Corner({x, y}, colour); };
  for (const float end : {-reach, reach}) {
    const std::array corners{corner(0, y), corner(0, y - thick * 1.4f), corner(end, y - reach - thick * 1.4f),
                             corner(end, y - reach)};
    builder.Triangles(corners, std::array<std::uint32_t, 6>{0, 1, 2, 0, 2, 3});
  }
}

}  // namespace

void TutorialPathView::Draw(ViewSystem& view) {
  if (!isShown_) return;
  SurfaceBuilder all;
  const auto eachSegment = [this, &all](const auto& build) {
    float before = 0;  // length of the segments before
    for (std::size_t i = 1; i < points_.size(); ++i) {
      const glm::vec3 from = points_[i - 1] * glm::vec3(1, 0, 1), way = points_[i] * glm::vec3(1, 0, 1) - from;
      const float length = glm::length(way);
      if (length < 0.01f) continue;
      const glm::vec3 along = way / length, across(along.z, 0, -along.x);
      SurfaceBuilder builder;
      build(builder, length, before);
      for (SurfaceVertex& corner : builder.corners) {
        corner.position = from + across * corner.position.x + along * corner.position.y + glm::vec3(0, LineHeight, 0);
      }
      all.Triangles(builder.corners, builder.indices);
      before += length;
    }
  };
  // The whole rim first, so that the band runs through where segments meet.
  const auto band = [&](float half, Colour paint) {
    eachSegment([=](SurfaceBuilder& builder, float length, float) {
      builder.Box({-half, -half, half, length + half}, half, paint);
    });
  };
  band(width / 2, rim);
  band(width / 2 - LineRim, colour);
  const auto run = static_cast<float>(std::fmod(clock_.Time() * static_cast<double>(ArrowSpeed), ArrowsApart));
  eachSegment([&](SurfaceBuilder& builder, float length, float before) {
    float y = run - std::fmod(before, ArrowsApart);
    if (y < 0) y += ArrowsApart;
    for (; y < length; y += ArrowsApart) AddArrow(builder, y, width / 2 - LineRim * 1.8f, arrows);
  });
  view.AddSurface(all.corners, all.indices);
}
