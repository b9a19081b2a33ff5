#include "game/level/CubesTypeController.h"

#include "engine/base/EnumNames.h"
#include "engine/content/Content.h"
#include "game/level/CubeMeshes.h"

namespace {

class CubesTypeControllerImpl final : public CubesTypeController {
 public:
  CubesTypeControllerImpl(Content& content, Assets& assets, Renderer& renderer)
      : content_(content), assets_(assets), loose_(Share(renderer, CubeMeshes::Loose())) {
    for (std::size_t i = 0; i < blocks_.size(); ++i) blocks_[i] = Share(renderer, CubeMeshes::Block(64 >> i));
  }

  const CubesTypeResources& GetResources(CubesType type) override {
    auto& resources = resources_[static_cast<std::size_t>(type)];
    if (!resources) {
      const std::string name(EnumName(type));
      resources.emplace();
      resources->material.shader = Shader::Textured;
      resources->material.texture = assets_.Texture({"cubes/" + name});
      resources->material.farColour = content_.FindColour(name + ".far");
      resources->chips = resources->material.farColour;
    }
    return *resources;
  }
  const SharedMesh* MeshOf(InLevelObjectType kind) override {
    const auto index = static_cast<std::size_t>(kind);
    return index < blocks_.size() ? &blocks_[index] : nullptr;
  }
  const SharedMesh& LooseCube() override { return loose_; }

 private:
  static SharedMesh Share(Renderer& renderer, const MeshData& mesh) {
    return {renderer.CreateMesh(mesh), mesh.bounds, 1, nullptr};
  }
  Content& content_;
  Assets& assets_;
  std::array<SharedMesh, 7> blocks_;  // by kind: 64 x 64 cubes down to one
  SharedMesh loose_;
  std::array<std::optional<CubesTypeResources>, CubesTypeCount> resources_;
};

}  // namespace

void BindCubesTypeController(Container& container) {
  container.Single<CubesTypeControllerImpl>().As<CubesTypeController>();
}
