#include "game/journey/map/MapLevelDatabase.h"
#include "game/journey/map/MapParts.h"
#include "game/journey/map/MapPlayerModelView.h"
#include "game/journey/map/MapScene.h"

namespace {

constexpr float BetweenPlaces = 15;  // units, along x as along z
constexpr float BridgeTop = 0.05f;   // the vehicle rolls over planks as over roads

class MapPartControllerImpl final : public MapPartController, public Initializable {
 public:
  MapPartControllerImpl(MapScroll& scroll, MapPlayerModelView& car, MapPartFactory& factory,
                        GeneralMapLevelDatabase& places)
      : scroll_(scroll), car_(car), factory_(factory), places_(places) {}

  void Initialize() override {
    subscriptions_.On(scroll_.OnCreateBeforePart, [this] { ShiftBack(); });
    subscriptions_.On(scroll_.OnCreateAfterPart, [this] { ShiftOn(); });
  }

  MapLevelView& CurrentMapLevelView() const override { return *current_; }
  const std::vector<MapPartView*>& Parts() const override { return parts_; }
  MapLevelView& FirstMapLevelView() const override {
    return *parts_[parts_[0]->IsEmpty() ? 1 : 0]->MapLevelViews().front();
  }
  MapLevelView& LastMapLevelView() const override {
    return *parts_[parts_[2]->IsEmpty() ? 1 : 2]->MapLevelViews().back();
  }

  void Show() override {
    parts_ = factory_.CreateFirstParts();
    for (MapPartView* part : parts_) Listen(*part);
    Update();
    const auto place = static_cast<float>(CurrentMapLevelView().LevelPartNumber());
    scroll_.SetStartPosition(BetweenPlaces * (1 - place));
  }

  bool IsLevelInParts(int position) const override {
    return position >= FirstMapLevelView().GeneralLevelIndex() && position <= LastMapLevelView().GeneralLevelIndex();
  }
  MapLevelView& GetLevelViewByLevelIndex(int position) const override {
    constexpr int count = GeneralMapLevelDatabase::PlacesOfAPart;
    const MapLevelView& first = FirstMapLevelView();
    const int slot = first.PartNumber() + (position - first.GeneralLevelIndex()) / count;
    return *parts_.at(static_cast<std::size_t>(slot))->MapLevelViews().at(static_cast<std::size_t>(position % count));
  }
  void ButtonClicked(MapLevelView& place) override { OnButtonClicked.Raise(place); }

  float HeightAt(glm::vec3 position) const override {
    float height = BridgeTop;
    for (const MapPartView* part : parts_) {
      for (const MapLevelView* place : part->MapLevelViews()) {
        const glm::vec3 way = place->button->ButtonTransform().Position() - position;
        height = std::max(height, place->button->HeightAt(glm::length(glm::vec2(way.x, way.z))));
      }
    }
    return height;
  }

 private:
  void ShiftBack() {
    MapPartView* made = factory_.TryCreateBeforePart();
    if (!made) return;
    MapPartView* dropped = parts_[2];
    parts_ = {made, parts_[0], parts_[1]};
    scroll_.AddPartBefore();
    Replace(*made, *dropped);
  }
  void ShiftOn() {
    MapPartView* made = factory_.TryCreateAfterPart();
    if (!made) return;
    MapPartView* dropped = parts_[0];
    parts_ = {parts_[1], parts_[2], made};
    scroll_.AddPartAfter();
    Replace(*made, *dropped);
  }
  void Replace(MapPartView& made, MapPartView& dropped) {
    Listen(made);
    dropped.Object().SetActive(false);
    if (!dropped.IsEmpty() && &dropped.Object() == current_->Object().Parent()) left_ = dropped.Object();
    Update();
    if (left_.Get() != &dropped.Object()) dropped.Object().Destroy();
  }

  void Listen(MapPartView& part) {
    for (MapLevelView* place : part.MapLevelViews()) {
      subscriptions_.On(place->OnButtonPressed, [this](MapLevelView& pressed) { ButtonClicked(pressed); });
    }
  }
  void Update() {
    car_.SetParent(nullptr);
    car_.SetActive(false);
    for (int slot = 0; slot < 3; ++slot) {
      MapPartView& part = *parts_[static_cast<std::size_t>(slot)];
      part.Object().SetLocalPosition(MapSlotPosition(slot));
      for (MapLevelView* place : part.MapLevelViews()) place->SetPartNumber(slot);
    }
    if (!IsLevelInParts(places_.GeneralMapLevelIndex())) return;
    current_ = &GetLevelViewByLevelIndex(places_.GeneralMapLevelIndex());
    if (left_) left_->Destroy();
    const SceneObject& stand = current_->LevelViewButton().ButtonTransform();
    car_.SetPosition(stand.Position(), stand.Rotation(), *current_->Object().Parent());
    car_.SetActive(true);
  }

  MapScroll& scroll_;
  MapPlayerModelView& car_;
  MapPartFactory& factory_;
  GeneralMapLevelDatabase& places_;
  std::vector<MapPartView*> parts_;
  MapLevelView* current_ = nullptr;  // the player's place ...
  Ref<SceneObject> left_;            // ... and its part, after it has been scrolled away
  Subscriptions subscriptions_;
};

class MapPlayerPathControllerImpl final : public MapPlayerPathController {
 public:
  explicit MapPlayerPathControllerImpl(MapPartController& parts) : parts_(parts) {}

  std::vector<glm::vec3> GetPath(MapLevelView& current, MapLevelView& destination) override {
    const int step = destination.GeneralLevelIndex() > current.GeneralLevelIndex() ? 1 : -1;
    std::vector<glm::vec3> path;
    for (int position = current.GeneralLevelIndex();; position += step) {
      path.push_back(parts_.GetLevelViewByLevelIndex(position).LevelViewButton().ButtonTransform().Position());
      if (position == destination.GeneralLevelIndex()) return path;
    }
  }
  CutPath GetCutPath(MapLevelView& current, MapLevelView& destination) override {
    const bool isBack = destination.GeneralLevelIndex() <= current.GeneralLevelIndex();
    MapLevelView& start = isBack ? parts_.LastMapLevelView() : parts_.FirstMapLevelView();
    return {&start, GetPath(start, destination)};
  }

 private:
  MapPartController& parts_;
};

}  // namespace

void BindMapPartController(Container& container) {
  container.Single<MapPartControllerImpl>().As<MapPartController>();
}
void BindMapPlayerPathController(Container& container) {
  container.Single<MapPlayerPathControllerImpl>().As<MapPlayerPathController>();
}
