#include "engine/device/WarmUp.h"

void DrawWithAllPrograms(Renderer& renderer) {
  const MeshId point = renderer.CreateMesh({std::vector<Vertex>(3), {0, 1, 2}, {}, {}});
  const TextureId pattern = renderer.CreateTexture({1, 1, {255, 255, 255, 255}});
  const TextureId target = renderer.CreateTarget(1, 1);
  Picture picture;
  picture.instances.emplace_back();
  for (const SurfaceVertex::Kind kind : {SurfaceVertex::Kind::Picture, SurfaceVertex::Kind::Letter,
                                         SurfaceVertex::Kind::Box, SurfaceVertex::Kind::Arc}) {
    SurfaceVertex corner;
    corner.kind = kind;
    picture.surfaceVertices.insert(picture.surfaceVertices.end(), 3, corner);
  }
  for (std::uint32_t i = 0; i < picture.surfaceVertices.size(); ++i) picture.surfaceIndices.push_back(i);
  const SurfaceBatch all{0, static_cast<std::uint32_t>(picture.surfaceIndices.size()), TextureId::None, glm::ivec4(0)};

  View& world = picture.AddView();
  for (const Shader shader : {Shader::Toy, Shader::Textured, Shader::Hole, Shader::FlatShadowed, Shader::Flat,
                              Shader::Water, Shader::Glass}) {
    for (const TextureId texture : {TextureId::None, pattern}) {
      Material material;
      material.shader = shader;
      material.texture = texture;
      world.meshes.push_back({point, 0, material, 0, 1});
    }
  }
  picture.shadowMeshes = {world.meshes[0]};
  world.surfaces = {all};
  world.target = target;
  renderer.Draw(picture);
  world.target = TextureId::None;
  renderer.Draw(picture);
  View& screen = picture.AddView();
  screen.clear = View::Clear::Nothing;
  screen.blurBehind = 0.5f;
  screen.surfaces = {all};
  renderer.Draw(picture);

  renderer.DestroyMesh(point);
  renderer.DestroyTexture(pattern);
  renderer.DestroyTexture(target);
}
