#include "engine/ui/WorldLabel.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphics.h"

namespace {
constexpr float Fine = 100;  // text units in a unit of the world
}

void WorldLabel::SetText(std::string value) {
  text = std::move(value);
}

void WorldLabel::Draw(ViewSystem& view) {
  if (text.empty() || colour.a <= 0) return;
  TextFormat format;
  format.size = size * Fine;
  format.box = {width * Fine, 0};
  format.wraps = false;
  const auto block = letters_.Layout(text, format);
  SurfaceBuilder builder;
  const glm::vec2 origin = -glm::vec2(width > 0 ? width * Fine : block->size.x, block->size.y) / 2.f;
  BuildText(builder, *block, styles_.FindText(style.name), format.size * block->scale, origin, colour, 1);
  const Pose pose = Object().WorldPose();
  for (SurfaceVertex& corner : builder.corners) {
    corner.position = pose.position + pose.rotation * (pose.scale * corner.position / Fine);
  }
  view.AddSurface(builder.corners, builder.indices);
}
