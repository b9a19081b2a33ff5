#include "engine/content/Content.h"
#include "game/journey/map/MapLevelDatabase.h"
#include "game/journey/map/MapParts.h"
#include "game/journey/map/MapScene.h"

namespace {

constexpr int MapLevelsOnPart = GeneralMapLevelDatabase::PlacesOfAPart;

class MapPartFactoryImpl final : public MapPartFactory {
 public:
  MapPartFactoryImpl(GeneralMapLevelDatabase& places, MapReferenceHolder& map, Content& content)
      : places_(places), map_(map), content_(content) {}

  std::vector<MapPartView*> CreateFirstParts() override {
    first_ = places_.GeneralMapLevelIndex() / MapLevelsOnPart - 1;
    return {&Create(first_, 0), &Create(first_ + 1, 1), &Create(first_ + 2, 2)};
  }
  MapPartView* TryCreateAfterPart() override {
    if (first_ + 2 > LastPart()) return nullptr;
    ++first_;
    return &Create(first_ + 2, 2);
  }
  MapPartView* TryCreateBeforePart() override {
    if (first_ < 0) return nullptr;
    --first_;
    return &Create(first_, 0);
  }
  void CreateLastPart() override { Make(map_.lastPart, 3); }
  void CreateBeforePart() override { Make(map_.firstPart, -1); }

 private:
  /// Its last places are mostly still to come: a bonus place never ends the list.
  int LastPart() const { return static_cast<int>(places_.GeneralMapLevelsData().size()) / MapLevelsOnPart; }

  MapPartView& Create(int part, int slot) {
    if (part < 0) return Make(map_.firstPart, slot);
    if (part > LastPart()) return Make(map_.lastPart, slot);
    MapPartView& made = Make(map_.part, slot);
    std::vector<std::shared_ptr<const MapLevelData>> levels;
    for (int i = 0; i < MapLevelsOnPart; ++i) levels.push_back(LevelAt(part * MapLevelsOnPart + i));
    made.SetLevels(levels);
    return made;
  }
  MapPartView& Make(const TemplateName& name, int slot) {
    SceneObject& part = content_.Create(name, *map_.parent);
    part.SetLocalPosition(MapSlotPosition(slot));
    return *part.Get<MapPartView>();
  }
  std::shared_ptr<const MapLevelData> LevelAt(int position) const {
    const auto& all = places_.GeneralMapLevelsData();
    if (position < static_cast<int>(all.size())) return all[static_cast<std::size_t>(position)];
    MapLevelData toCome;
    toCome.indexLevel = GeneralMapLevelDatabase::GetMapLevelIndex(position);
    toCome.GeneralIndexLevel = position;
    return std::make_shared<MapLevelData>(toCome);
  }

  GeneralMapLevelDatabase& places_;
  MapReferenceHolder& map_;
  Content& content_;
  int first_ = 0;  // the part in the first slot; -1 is the land before the map
};

}  // namespace

void BindMapPartFactory(Container& container) {
  container.Single<MapPartFactoryImpl>().As<MapPartFactory>();
}
