#include "engine/device/WarmUp.h"

#include <utility>

namespace {

constexpr std::uint32_t DrawsUntilWorn = 16;

ImageData Blank(int size) {
  return {size, size, std::vector<std::uint8_t>(static_cast<std::size_t>(size * size * 4), 255)};
}

}  // namespace

// A driver finishes a program when something is first drawn with it: anew for each kind of target and of texture, with
// and without depth, and once more for meshes whose copies have changed a few times.
void DrawWithAllPrograms(Renderer& renderer) {
  std::vector<MeshId> points;
  const auto makePoint = [&] {
    return points.emplace_back(renderer.CreateMesh({std::vector<Vertex>(3), {0, 1, 2}, {}, {}}));
  };
  const TextureId pattern = renderer.CreateTexture(Blank(2)), sheet = renderer.CreateTexture(Blank(3));
  const TextureId target = renderer.CreateTarget(1, 1), drawn = renderer.CreateTarget(3, 3);

  Picture picture;
  picture.instances.resize(2);
  for (const SurfaceVertex::Kind kind : {SurfaceVertex::Kind::Picture, SurfaceVertex::Kind::Letter,
                                         SurfaceVertex::Kind::Box, SurfaceVertex::Kind::Arc}) {
    SurfaceVertex corner;
    corner.kind = kind;
    picture.surfaceVertices.insert(picture.surfaceVertices.end(), 3, corner);
  }
  for (std::uint32_t i = 0; i < picture.surfaceVertices.size(); ++i) picture.surfaceIndices.push_back(i);
  const auto surfaces = [](std::uint32_t count, TextureId texture) {
    return SurfaceBatch{0, count, texture, glm::ivec4(0)};
  };
  const SurfaceBatch all = surfaces(static_cast<std::uint32_t>(picture.surfaceIndices.size()), TextureId::None);

  View& world = picture.AddView();
  const MeshId worn = makePoint();
  picture.shadowMeshes.push_back({makePoint(), 0, {}, 0, 1});
  for (std::uint32_t i = 0; i < DrawsUntilWorn; ++i) picture.shadowMeshes.push_back({worn, 0, {}, i % 2, 1});
  constexpr TextureId none = TextureId::None;
  const std::pair<Shader, TextureId> looks[] = {
      {Shader::Toy, none},   {Shader::Toy, pattern}, {Shader::Textured, pattern},  {Shader::Hole, none},
      {Shader::Water, none}, {Shader::Flat, none},   {Shader::FlatShadowed, none}, {Shader::Glass, none}};
  for (const auto& [shader, texture] : looks) {
    Material material;
    material.shader = shader;
    material.texture = texture;
    for (const MeshId mesh : {worn, makePoint()}) world.meshes.push_back({mesh, 0, material, 0, 1});
  }
  world.surfaces = {all};
  world.target = target;
  renderer.Draw(picture);

  world.target = TextureId::None;
  View& screen = picture.AddView();
  screen.clear = View::Clear::Nothing;
  screen.surfaces = {all, surfaces(3, sheet), surfaces(3, drawn)};
  for (const float blur : {0.f, 0.5f}) {
    screen.blurBehind = blur;
    renderer.Draw(picture);
  }

  for (const MeshId point : points) renderer.DestroyMesh(point);
  for (const TextureId texture : {pattern, sheet, target, drawn}) renderer.DestroyTexture(texture);
}
