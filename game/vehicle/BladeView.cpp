#include "game/vehicle/BladeView.h"

#include "engine/physics/PhysicsWorld.h"
#include "game/core/GameProperties.h"
#include "game/core/Layers.h"
#include "game/core/SceneObjectExtensions.h"
#include "game/vehicle/Car.h"

void GenericCollider::OnWake() {
  blades_ = Object().GetInParents<BladesParent>();
  if (!blades_) RuntimeUtils::LogAndCrash("BladesParent not found");
}

namespace {

constexpr float Reach = 3.35f;    // of a trigger, from front to back
constexpr float Middle = 2.775f;  // of the triggers, ahead of the vehicle's own
constexpr float Height = 0.9f;
constexpr float ModelWidth = 1.9f;  // of a disc as it was modelled
constexpr float SpinSpeed = 540;    // degrees a second

class BladeUpgradeViewImpl final : public BladeUpgradeView, public Initializable, public Tickable {
 public:
  BladeUpgradeViewImpl(BladesParent& blades, Car& car, Assets& assets, GameProperties& properties,
                       PhysicsWorld& physics, Clock& clock)
      : blades_(blades), car_(car), assets_(assets), properties_(properties), physics_(physics), clock_(clock) {}

  void Initialize() override {
    subscriptions_.On(blades_.OnBladeColliderTriggerEnterEvent,
                      [this](Collider& other) { OnBladeTriggerEnterEvent.Raise(other); });
    Show(properties_.BladeFormsIndex(), properties_.BladeWidthIndex(), properties_.BladeSteelIndex());
    SetFuelOver(false);
  }

  void ShowCurrent() override {
    Show(properties_.BladeFormsIndex(), properties_.BladeWidthIndex(), properties_.BladeSteelIndex());
    car_.ScaleDownScaleUp();
  }
  void ShowBest() override {
    const int last = static_cast<int>(blades_.forms.size()) - 1;
    Show(last, last, static_cast<int>(blades_.steels.size()) - 1);
    car_.ScaleDownScaleUp();
  }

  void SetFuelOver(bool isFuelOver) override {
    isFuelOver_ = isFuelOver;
    physics_.SetLayersMeet(Layers::Blades, Layers::Palettes, !isFuelOver);
    Paint();
  }

  void Tick() override {
    const float turn = SpinSpeed * clock_.DeltaTime() * (isFuelOver_ ? 0.f : 1.f);
    for (std::size_t i = 0; i < 2; ++i) {
      SceneObject& disc = blades_.discs[i]->Object();
      disc.SetLocalRotation(disc.LocalRotation() * FromEuler({0, i == 0 ? turn : -turn, 0}));
    }
  }

 private:
  void Show(int form, int width, int steel) {
    const auto check = [](int index, std::size_t count, std::string_view what) {
      if (index < 0 || index >= static_cast<int>(count)) {
        RuntimeUtils::LogAndCrash(fmt::format("Current Blade {} {} >= Max Blade {} {}", what, index, what, count));
      }
      return static_cast<std::size_t>(index);
    };
    const SharedMesh& mesh = assets_.Mesh(blades_.forms[check(form, blades_.forms.size(), "Form")]);
    const float wide = blades_.colliderSizes[check(width, blades_.colliderSizes.size(), "Size")];
    steel_ = check(steel, blades_.steels.size(), "Steel");
    for (int side = 0; side < 2; ++side) {
      const auto i = static_cast<std::size_t>(side);
      const float x = wide / 2 * (side == 0 ? -1.f : 1.f);
      blades_.triggers[i]->SetShape({x, Height / 2, Middle}, {wide, Height, Reach});
      SceneObject& disc = blades_.discs[i]->Object();
      disc.SetLocalPosition({x, disc.LocalPosition().y, Middle});
      disc.SetLocalScale(glm::vec3(wide / ModelWidth, 1, wide / ModelWidth));
      blades_.discs[i]->SetMesh(&mesh);
    }
    Paint();
    OnUpdatedBladeSizeWithValue.Raise(width);
  }

  void Paint() {
    constexpr Colour dry{1, 0.35f, 0.35f, 1};
    for (const auto& disc : blades_.discs) {
      disc->SetTint(PackedColour::Of(isFuelOver_ ? dry : blades_.steels[steel_]));
    }
  }

  BladesParent& blades_;
  Car& car_;
  Assets& assets_;
  GameProperties& properties_;
  PhysicsWorld& physics_;
  Clock& clock_;
  std::size_t steel_ = 0;
  bool isFuelOver_ = false;
  Subscriptions subscriptions_;
};

}  // namespace

void BindBladeUpgradeView(Container& container) {
  container.Single<BladeUpgradeViewImpl>().As<BladeUpgradeView>();
}
