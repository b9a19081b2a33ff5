#include "game/wardrobe/garage/GarageCar.h"

#include "engine/scene/ObjectTweens.h"
#include "game/basics/core/Player.h"
#include "game/level/vehicle/WheelsView.h"
#include "game/wardrobe/garage/GarageScreen.h"

namespace {

constexpr float FirstAngle = 220;                 // degrees
constexpr float DegreesPerUnit = 1;               // that a finger moves
constexpr float Smallest = 0.1f, Largest = 1.1f;  // times its size
constexpr float BounceStep = 0.1f;

class GarageCarControllerImpl final : public GarageCarController, public Initializable {
 public:
  GarageCarControllerImpl(GarageScreenReferenceHolder& parts, Player& properties, Tweens& tweens)
      : parts_(parts), properties_(properties), tweens_(tweens) {}

  void Initialize() override {
    subscriptions_.On(parts_.input->OnDragDeltaEvent, [this](glm::vec2 way) { Turn(angle_ - way.x * DegreesPerUnit); });
  }

  void Show() override {
    Turn(FirstAngle);
    parts_.carHolder->SetWheels(UpgradeConverter::WheelsLevelToArrayIndex(properties_.WheelsIndex()));
  }
  void ShowBody(int index, bool scale) override {
    Change([this, index] { parts_.carHolder->SetBody(index); }, scale);
  }
  void ShowPart(CarPartType type, std::optional<int> index, bool scale) override {
    Change([this, type, index] { parts_.carHolder->SetPart(type, index); }, scale);
  }

  void BuyAnimation() override { parts_.carParticles->Shine(tweens_); }

 private:
  void Turn(float angle) {
    angle_ = angle;
    parts_.turntable->SetLocalRotation(FromEuler({0, angle, 0}));
  }

  void Change(std::function<void()> change, bool scale) {
    SceneObject& car = *parts_.turntable;
    tweens_.Stop(std::exchange(bouncing_, {}));
    car.SetLocalScale(glm::vec3(1));
    changes_.push_back(std::move(change));
    if (!scale) return Apply();
    bouncing_ = tweens_.Start(Tween::Sequence()
                                  .Append(ScaleTo(car, glm::vec3(Smallest), BounceStep))
                                  .Append(Tween::Call([this] { Apply(); }))
                                  .Append(ScaleTo(car, glm::vec3(Largest), BounceStep))
                                  .Append(ScaleTo(car, glm::vec3(1), BounceStep)));
  }
  void Apply() {
    for (const auto& change : std::exchange(changes_, {})) change();
  }

  GarageScreenReferenceHolder& parts_;
  Player& properties_;
  Tweens& tweens_;
  float angle_ = FirstAngle;
  TweenId bouncing_;
  std::vector<std::function<void()>> changes_;  // since it began to shrink
  Subscriptions subscriptions_;
};

}  // namespace

void BindGarageCarController(Container& container) {
  container.Single<GarageCarControllerImpl>().As<GarageCarController>();
}
