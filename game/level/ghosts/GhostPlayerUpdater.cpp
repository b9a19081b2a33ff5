#include "game/level/ghosts/GhostPlayerUpdater.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/content/Content.h"
#include "game/basics/core/Player.h"
#include "game/level/field/FieldKind.h"
#include "game/level/field/LevelMapGenerator.h"
#include "game/level/vehicle/BladeView.h"

namespace {

constexpr float DiscSpeed = 540;          // degrees a second
constexpr float Wading = 0.6f;            // units that it stands in what it seems to cut
constexpr float ClimbSpeed = 4;           // units a second
constexpr int OrderInPicture = 8;         // after all that lies on the ground
constexpr int FirstLevelWithDetails = 2;  // level indexes
constexpr int DressedFrom = 4;
constexpr float ShareOfNicknames = 0.9f;  // the others never chose one

class GhostPlayerUpdaterImpl final : public GhostPlayerUpdater {
 public:
  GhostPlayerUpdaterImpl(Player& player, GhostPlayerSettings& settings, BladesParent& blades, CarPartSettings& parts,
                         Random& random)
      : player_(player), settings_(settings), blades_(blades), parts_(parts), random_(random) {}

  void SetStartUpgrade(GhostPlayerCar& car, GhostPlayerUpgradeInfo& info) override {
    const GhostPlayerUpgradeInfo drawn = Draw(info);
    if (player_.LevelIndex() >= DressedFrom) ChangeDetails(car);
    ChangeBody(car);
    Show(car, info = drawn);
  }
  void UpgradeCar(GhostPlayerCar& car, GhostPlayerUpgradeInfo& info) override { Show(car, info = Draw(info)); }
  void MaxUpgrade(GhostPlayerCar& car, GhostPlayerUpgradeInfo& info) override {
    const auto last = [](const auto& list) { return static_cast<int>(list.size()) - 1; };
    Show(car, info = {last(blades_.forms), last(blades_.colliderSizes), last(blades_.steels), last(parts_.wheels)});
  }

  void ChangeBody(GhostPlayerCar& car) override {
    const int index = random_.Range(0, 5) == 0 ? random_.Range(0, Count(parts_.bodies)) : 0;
    index > 0 ? car.look->SetBody(index) : car.look->body->SetModel(Any(settings_.firstBodies));
  }
  void ChangeDetails(GhostPlayerCar& car) override {
    if (player_.LevelIndex() < FirstLevelWithDetails) return;
    for (const CarPartType type : {CarPartType::Arch, CarPartType::Pipe}) {
      car.look->SetPart(type, random_.Range(0, 2) == 0 ? random_.Range(0, Count(parts_.Parts(type))) : 0);
    }
  }

  float Speed(int wheels) const override {
    const float share = static_cast<float>(wheels) / static_cast<float>(parts_.wheels.size() - 1);
    return settings_.slowest + (settings_.fastest - settings_.slowest) * share;
  }
  float BladeWidth(int size) const override { return blades_.colliderSizes.at(static_cast<std::size_t>(size)); }

 private:
  template <class List>
  static int Count(const List& list) {
    return static_cast<int>(list.size());
  }
  template <class Item>
  const Item& Any(const std::vector<Item>& list) {
    return list[static_cast<std::size_t>(random_.Range(0, Count(list)))];
  }

  /// A player has as many steps to choose from as levels behind them.
  GhostPlayerUpgradeInfo Draw(const GhostPlayerUpgradeInfo& least) {
    const auto draw = [&](int from, int count) { return random_.Range(from, std::min(player_.LevelIndex(), count)); };
    GhostPlayerUpgradeInfo info;
    info.BladeSize = draw(least.BladeSize, Count(blades_.colliderSizes));
    info.BladeType = draw(least.BladeType, Count(blades_.forms));
    info.BladeMaterial = draw(least.BladeMaterial, Count(blades_.steels));
    info.WheelsIndex = draw(least.WheelsIndex, Count(parts_.wheels));
    return info;
  }

  void Show(GhostPlayerCar& car, const GhostPlayerUpgradeInfo& info) {
    car.look->SetWheels(info.WheelsIndex);
    blades_.Shape(car.discs, info.BladeType, info.BladeSize);
    const Colour steel = blades_.steels[static_cast<std::size_t>(info.BladeMaterial)];
    for (const auto& disc : car.discs) disc->SetTint(PackedColour::Of(steel));
  }

  Player& player_;
  GhostPlayerSettings& settings_;
  BladesParent& blades_;
  CarPartSettings& parts_;
  Random& random_;
};

struct Nickname {
  std::string name;
  FIELDS(name)
};

class FakeUserNicksImpl final : public FakeUserNicks {
 public:
  FakeUserNicksImpl(Content& content, GhostPlayerSettings& settings, Random& random)
      : content_(content), settings_(settings), random_(random) {
    const std::string last = fmt::format("flags/{}", settings.flags - 1);
    if (content.HasFile(SpriteKind::Folder, last, SpriteKind::Ending)) return;
    throw ContentError("settings/ghosts.xml:1: there is no sprite " + last);
  }

  std::string GetRandom() override {
    if (random_.Value() > ShareOfNicknames) return fmt::format("Player{}", random_.Range(1000, 9999));
    if (names_.empty()) names_ = content_.Table<Nickname>("nicknames/en");
    return names_[static_cast<std::size_t>(random_.Range(0, static_cast<int>(names_.size())))].name;
  }
  std::string GetFlagSprite() override { return fmt::format("flags/{}", random_.Range(0, settings_.flags)); }

 private:
  Content& content_;
  GhostPlayerSettings& settings_;
  Random& random_;
  std::vector<Nickname> names_;  // read when the first one is asked for
};

}  // namespace

void GhostPlayerCar::OnWake() {
  Material glass;
  glass.shader = Shader::Glass;
  glass.colour = settings_->colour;
  glass.veil = settings_->veil;
  glass.order = OrderInPicture;
  for (MeshRenderer* part : look->Object().GetAllInChildren<MeshRenderer>(true)) part->SetMaterials({glass});
}

void GhostPlayerCar::OnUpdate() {
  const float turn = DiscSpeed * clock_.DeltaTime();
  for (const float way : {1.f, -1.f}) {
    SceneObject& disc = discs[way > 0 ? 0 : 1]->Object();
    disc.SetLocalRotation(disc.LocalRotation() * FromEuler({0, way * turn, 0}));
  }
  const glm::vec3 place = Object().Position();
  const float height = std::max(0.f, level_->Kind().HeightAt({place.x, place.z}) - Wading);
  SceneObject& model = look->Object();
  model.SetLocalPosition(MoveTowards(model.LocalPosition(), {0, height, 0}, ClimbSpeed * clock_.DeltaTime()));
}

void BindGhostPlayerUpdater(Container& container) {
  container.Single<GhostPlayerUpdaterImpl>().As<GhostPlayerUpdater>();
}
void BindFakeUserNicks(Container& container) {
  container.Single<FakeUserNicksImpl>().As<FakeUserNicks>();
}
