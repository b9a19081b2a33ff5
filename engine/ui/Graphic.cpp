#include "engine/ui/Graphic.h"

void SurfaceBuilder::Quad(glm::vec4 area, glm::vec4 uv, const SurfaceVertex& like) {
  const auto first = static_cast<std::uint32_t>(corners.size());
  const glm::vec2 places[] = {{area.x, area.y}, {area.x, area.w}, {area.z, area.w}, {area.z, area.y}};
  const glm::vec2 uvs[] = {{uv.x, uv.y}, {uv.x, uv.w}, {uv.z, uv.w}, {uv.z, uv.y}};
  for (int i = 0; i < 4; ++i) {
    SurfaceVertex corner = like;
    corner.position = glm::vec3(places[i], 0);
    corner.uv = uvs[i];
    corners.push_back(corner);
  }
  for (const std::uint32_t index : {0u, 1u, 2u, 0u, 2u, 3u}) indices.push_back(first + index);
}

void SurfaceBuilder::Picture(glm::vec4 area, glm::vec4 uv, Colour colour) {
  SurfaceVertex like;
  like.colour = PackedColour::Of(colour);
  Quad(area, uv, like);
}

void SurfaceBuilder::Letter(glm::vec4 area, glm::vec4 uv, int layer, Colour colour, float fatter) {
  SurfaceVertex like;
  like.kind = SurfaceVertex::Kind::Letter;
  like.shape = {static_cast<float>(layer), fatter, 0, 0};
  like.colour = PackedColour::Of(colour);
  Quad(area, uv, like);
}

void SurfaceBuilder::Box(glm::vec4 area, float radius, Colour colour, float outlineWidth, Colour outline) {
  const glm::vec2 half = glm::vec2(area.z - area.x, area.w - area.y) / 2.f;
  if (half.x <= 0 || half.y <= 0) return;
  SurfaceVertex like;
  like.kind = SurfaceVertex::Kind::Box;
  like.shape = {half, std::min({radius, half.x, half.y}), outlineWidth};
  like.colour = PackedColour::Of(colour);
  like.outline = PackedColour::Of(outline);
  constexpr float rim = 1;  // room for the smoothed edge
  Quad(area + glm::vec4(-rim, -rim, rim, rim), glm::vec4(-half - rim, half + rim), like);
}

void SurfaceBuilder::Shade(glm::vec4 area, Colour lower, Colour upper) {
  const std::size_t first = corners.size();
  Box(area, 0, lower);
  for (std::size_t i = first; i < corners.size(); ++i) {
    if (corners[i].uv.y > 0) corners[i].colour = PackedColour::Of(upper);
  }
}

void SurfaceBuilder::Arc(glm::vec2 centre, float radius, float thickness, float start, float end, Colour colour) {
  SurfaceVertex like;
  like.kind = SurfaceVertex::Kind::Arc;
  like.shape = {radius, thickness / 2, start, end};
  like.colour = PackedColour::Of(colour);
  const float reach = radius + thickness / 2 + 2;
  Quad(glm::vec4(centre - reach, centre + reach), glm::vec4(-reach, -reach, reach, reach), like);
}

void SurfaceBuilder::Triangles(std::span<const SurfaceVertex> more, std::span<const std::uint32_t> moreIndices) {
  const auto first = static_cast<std::uint32_t>(corners.size());
  corners.insert(corners.end(), more.begin(), more.end());
  for (const std::uint32_t index : moreIndices) indices.push_back(first + index);
}

SurfaceVertex SurfaceBuilder::Corner(glm::vec2 place, Colour colour) {
  SurfaceVertex corner;
  corner.kind = SurfaceVertex::Kind::Box;
  corner.shape = {1e6f, 1e6f, 0, 0};  // no edge of it is near
  corner.position = glm::vec3(place, 0);
  corner.colour = PackedColour::Of(colour);
  return corner;
}

const SurfaceBuilder& Graphic::Built(glm::vec4 area) {
  if (changed_ || area != builtArea_) {
    changed_ = false;
    builtArea_ = area;
    built_.corners.clear();
    built_.indices.clear();
    Build(built_, area);
  }
  return built_;
}
