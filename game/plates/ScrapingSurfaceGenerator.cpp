#include "game/plates/ScrapingSurfaceGenerator.h"

#include <optional>

#include "engine/physics/Collider.h"
#include "engine/scene/Scene.h"
#include "game/core/Layers.h"
#include "game/field/LevelMapGenerator.h"
#include "game/field/TextureIssuer.h"
#include "game/materials/CuttableObjectProperties.h"
#include "game/plates/CrackedPlate.h"
#include "game/plates/ScrapingDataHolder.h"

namespace {

constexpr float Headroom = 1.15f;  // plates are painted darker than their colour, so that loose shards can be lighter
constexpr float StopsVehicle = 2;  // height of what stands, for a vehicle that can't cut it
constexpr float BoxShare = 1.5f;   // of half a shard: its corners stick out of its box, not the other way round
constexpr float Side = 38.46f;     // of a plate: a little more than its part of the level, so no gap shows between two

Colour Times(Colour a, Colour b) {
  return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}

class ScrapingSurfaceGeneratorImpl final : public ScrapingSurfaceGenerator {
 public:
  ScrapingSurfaceGeneratorImpl(Scene& scene, ScrapingDataHolder& data, LevelMapGenerator& level,
                               TextureIssuer& textures)
      : scene_(scene), data_(data), level_(level), textures_(textures) {}

  void GenerateSurface(SceneObject& cubes) override {
    if (!cracked_) cracked_.emplace(Side, data_.shardsCount, level_.LongIndex());
    const int power = cubes.Get<CuttableObjectProperties>()->difficulty;
    const int index = static_cast<int>(surfaces_.size());
    ScrapingSurface& surface = surfaces_.emplace_back();
    surface.position = cubes.Position() + glm::vec3(0, data_.height / 2, 0);

    SceneObject& plate = scene_.Create("Plate", cubes.Parent());
    plate.SetPosition(surface.position);
    Material material;
    material.colour = Times(ColourOf(power, index), Colour{Headroom, Headroom, Headroom, 1});
    surface.colour = Times(material.colour, data_.colourAfterSlicing);
    surface.particleColour = material.colour;
    surface.view = &plate.Add<PlateView>();
    surface.view->Show(cracked_->Shards(), data_.height, Side, material, data_.colourBeforeSlicing,
                       data_.colourAfterSlicing);

    surface.shards.reserve(cracked_->Shards().size());
    for (const ShardOutline& outline : cracked_->Shards()) {
      SceneObject& shard = scene_.Create("Shard", &plate);
      shard.SetLocalPosition({outline.centre.x, 0, outline.centre.y});
      shard.SetLayer(Layers::Slicer);
      shard.Add<CuttableObjectProperties>().difficulty = power;
      auto& which = shard.Add<ScrapingCuttableObjectProperties>();
      which.SurfaceIndex = index;
      which.InitSiblingIndex = static_cast<int>(surface.shards.size());
      shard.Add<BoxCollider>([&](BoxCollider& box) {
        box.size = {outline.half.x * BoxShare, StopsVehicle, outline.half.y * BoxShare};
      });
      surface.shards.push_back({shard, true});
    }
  }

  std::vector<ScrapingSurface>& Surfaces() override { return surfaces_; }

  Place StandingAt(glm::vec3 position) const override {
    for (std::size_t i = 0; i < surfaces_.size(); ++i) {
      const glm::vec3 way = position - surfaces_[i].position;
      const int shard = cracked_->ShardAt({way.x, way.z});
      if (shard >= 0 && surfaces_[i].shards[static_cast<std::size_t>(shard)].stands)
        return {static_cast<int>(i), shard};
    }
    return {};
  }
  float FloorAt(glm::vec3 position) const override { return StandingAt(position).shard >= 0 ? data_.height : 0; }

 private:
  Colour ColourOf(int power, int index) const {
    if (level_.LongIndex() == FirstScrapingLevel && index == 0) return data_.firstPlate;
    return textures_.GetCubesTypeResources(power).chips;
  }

  static constexpr int FirstScrapingLevel = 3;
  Scene& scene_;
  ScrapingDataHolder& data_;
  LevelMapGenerator& level_;
  TextureIssuer& textures_;
  std::optional<CrackedPlate> cracked_;
  std::vector<ScrapingSurface> surfaces_;
};

}  // namespace

void BindScrapingSurfaceGenerator(Container& container) {
  container.Single<ScrapingSurfaceGeneratorImpl>().As<ScrapingSurfaceGenerator>();
}
