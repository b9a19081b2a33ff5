#include "game/level/looks/CubesTypeController.h"

#include "engine/base/EnumNames.h"
#include "engine/content/Content.h"
#include "game/basics/materials/CubeMeshes.h"

namespace {

constexpr float GroundTint = 0.25f;  // how much of the cubes' colour the ground takes

class CubesTypeControllerImpl final : public CubesTypeController {
 public:
  CubesTypeControllerImpl(Content& content, Assets& assets) : content_(content), assets_(assets) {}

  const CubesTypeResources& GetResources(CubesType type) override {
    auto& resources = resources_[static_cast<std::size_t>(type)];
    if (!resources) {
      const std::string name(EnumName(type));
      resources.emplace();
      resources->material.shader = Shader::Textured;
      resources->material.texture = assets_.Texture({"cubes/" + name});
      resources->material.farColour = content_.FindColour(name + ".far");
      resources->chips = resources->material.farColour;
      resources->ground = GroundMaterial(assets_, static_cast<int>(type), Mix({}, resources->chips, GroundTint));
    }
    return *resources;
  }
  const SharedMesh& LooseCube() override { return CubeMeshes::SharedLoose(assets_); }

 private:
  Content& content_;
  Assets& assets_;
  std::array<std::optional<CubesTypeResources>, CubesTypeCount> resources_;
};

}  // namespace

Material GroundMaterial(Assets& assets, int look, Colour tint) {
  constexpr std::string_view patterns[] = {"tiles", "bricks", "diamonds"};
  Material ground;
  ground.texture =
      assets.Texture({"ground/" + std::string(patterns[static_cast<std::size_t>(look) % std::size(patterns)])});
  ground.colour = tint;
  return ground;
}

void BindCubesTypeController(Container& container) {
  container.Single<CubesTypeControllerImpl>().As<CubesTypeController>();
}
