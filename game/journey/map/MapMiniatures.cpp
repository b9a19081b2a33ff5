#include "game/journey/map/MapMiniatures.h"

#include <fmt/format.h>

#include "engine/content/Content.h"
#include "engine/view/MeshRenderer.h"
#include "game/journey/map/MapLevelDatabase.h"
#include "game/level/decoration/DecorationResources.h"
#include "platform/Bundles.h"

namespace {

class MapMiniaturesImpl final : public MapMiniatures {
 public:
  MapMiniaturesImpl(GeneralMapLevelDatabase& places, DecorationLevelMatch& decorations,
                    DecorationResourcesState& resources, Bundles& bundles, Content& content)
      : places_(places), decorations_(decorations), resources_(resources), bundles_(bundles), content_(content) {}

  SceneObject& LoadMiniature(int position, SceneObject& parent) override {
    SceneObject& miniature = parent.GetScene().Create("Miniature", &parent);
    miniature.Add<MeshRenderer>([&](MeshRenderer& shown) { shown.mesh.name = "map/miniatures/" + KindOf(position); });
    return miniature;
  }
  SceneObject* TryGetDecorationMiniature(int levelIndex, SceneObject& parent) override {
    const int place = decorations_.PlaceOn(levelIndex);
    std::optional<TemplateName> found;
    if (resources_.IsLevelCached(place)) found = Find(place);
    if (!found) found = Find(decorations_.PlaceOn(0));
    if (!found) return nullptr;
    SceneObject& made = content_.Create(*found, parent);
    if (parent.LocalPosition().x > 0) return &made;
    for (SceneObject& thing : made.Children()) {  // left of the middle of the map it is the other way round
      thing.SetLocalPosition(thing.LocalPosition() * glm::vec3(-1, 1, 1));
    }
    return &made;
  }

 private:
  std::optional<TemplateName> Find(int place) const {
    const Answer<TemplateName> answer = bundles_.LoadTemplate(fmt::format("Decor{}MiniPrefab", place));
    if (!answer.IsThere() || answer.HasFailed()) return std::nullopt;
    return answer.Value();
  }

  std::string KindOf(int position) const {
    const int index = places_.GetMapLevelIndex(position);
    if (places_.GetMapLevelType(position) == MapLevelType::Bonus) {
      return std::string(EnumName(places_.GetBonusLevelType(index)));
    }
    const LevelType type = places_.GetCoreLevelType(index);
    return type == LevelType::Sand ? "MainSand" : std::string(EnumName(type));
  }

  GeneralMapLevelDatabase& places_;
  DecorationLevelMatch& decorations_;
  DecorationResourcesState& resources_;
  Bundles& bundles_;
  Content& content_;
};

}  // namespace

void BindMapMiniatures(Container& container) {
  container.Single<MapMiniaturesImpl>().As<MapMiniatures>();
}
