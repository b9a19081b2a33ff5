#include "game/map/MapMiniatures.h"

#include "engine/content/Content.h"
#include "engine/view/MeshRenderer.h"
#include "game/map/MapLevelDatabase.h"
#include "game/map/MapScene.h"

namespace {

class MapMiniaturesImpl final : public MapMiniatures {
 public:
  MapMiniaturesImpl(GeneralMapLevelDatabase& places, MapReferenceHolder& map, Content& content)
      : places_(places), map_(map), content_(content) {}

  SceneObject& LoadMiniature(int position, SceneObject& parent) override {
    SceneObject& miniature = parent.GetScene().Create("Miniature", &parent);
    miniature.Add<MeshRenderer>([&](MeshRenderer& shown) { shown.mesh.name = "map/miniatures/" + KindOf(position); });
    return miniature;
  }
  SceneObject* TryGetDecorationMiniature(int levelIndex, SceneObject& parent) override {
    const auto& all = map_.decorations;
    SceneObject& made = content_.Create(all[static_cast<std::size_t>(levelIndex) % all.size()], parent);
    if (parent.LocalPosition().x > 0) return &made;
    for (SceneObject& thing : made.Children()) {  // left of the middle of the map it is the other way round
      thing.SetLocalPosition(thing.LocalPosition() * glm::vec3(-1, 1, 1));
    }
    return &made;
  }

 private:
  std::string KindOf(int position) const {
    const int index = places_.GetMapLevelIndex(position);
    if (places_.GetMapLevelType(position) == MapLevelType::Bonus) {
      return std::string(EnumName(places_.GetBonusLevelType(index)));
    }
    const LevelType type = places_.GetCoreLevelType(index);
    return type == LevelType::Sand ? "MainSand" : std::string(EnumName(type));
  }

  GeneralMapLevelDatabase& places_;
  MapReferenceHolder& map_;
  Content& content_;
};

}  // namespace

void BindMapMiniatures(Container& container) {
  container.Single<MapMiniaturesImpl>().As<MapMiniatures>();
}
