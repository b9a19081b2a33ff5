#include "game/level/boosters/BoostersInLevel.h"

#include "engine/base/Tween.h"
#include "engine/content/Content.h"
#include "game/basics/core/Figures.h"
#include "game/basics/core/InLevelObjectsHolder.h"
#include "game/basics/services/RemoteConfig.h"
#include "game/basics/sounds/AudioHandler.h"
#include "game/level/boosters/BoosterGetScreen.h"
#include "game/level/boosters/BoosterSpawnAnimator.h"
#include "game/level/boosters/BoostersController.h"
#include "game/level/boosters/InLevelBoosterOrder.h"
#include "game/level/field/LevelProgress.h"
#include "game/level/ground/BoostersSettings.h"
#include "game/level/ground/TutorialPath.h"
#include "game/level/island/IslandTriggers.h"

namespace {

constexpr glm::vec3 StartPoint{0, 0, 3};                          // from the bridge
constexpr float BobSeconds = 2, BobHeight = 0.25f, BobTurn = 16;  // degrees to either side

class BoostersInLevelControllerImpl final : public BoostersInLevelController,
                                            public FigureSource,
                                            public Initializable {
 public:
  BoostersInLevelControllerImpl(Content& content, Tweens& tweens, InLevelObjectsHolder& holder,
                                BoostersSettings& settings, BoosterSpawnAnimator& animator, InLevelBoosterOrder& order,
                                BoostersController& boosters, BoostersGetScreenEventController& screen,
                                LevelProgress& progress, PathIndicatorSettings& places, RemoteConfig& config,
                                AudioHandler& audio)
      : content_(content),
        tweens_(tweens),
        holder_(holder),
        settings_(settings),
        animator_(animator),
        order_(order),
        boosters_(boosters),
        screen_(screen),
        progress_(progress),
        places_(places),
        config_(config),
        audio_(audio) {}

  void Initialize() override {
    subscriptions_.On(progress_.OnValueUpdated, [this] {
      if (progress_.CurrentProgressValue() % config_.CubeCountBeforeBoosterSpawn() != 0) return;
      if (const auto next = order_.TryGetNextBooster()) CreateTimeBoosterFromCar(*next);
    });
    subscriptions_.On(screen_.OnGranted, this, &BoostersInLevelControllerImpl::Take);
    subscriptions_.On(screen_.OnHiddenWindow, [this] {
      if (offered_) Burst(*offered_);
    });
    subscriptions_.On(screen_.OnScreenHidden, [this] {
      if (touched_) Touch(*std::exchange(touched_, {}));
    });
  }

  void CreateTimeBoosterFromCar(BoosterType type) override {
    BoosterPickup& pickup = Create(type);
    animator_.Drop(pickup.Object(), [this, &pickup] { Lie(pickup); });
  }
  void CreateTimeBoosterInStartPoint(BoosterType type, glm::vec3 offset) override {
    BoosterPickup& pickup = Create(type);
    pickup.Object().SetPosition(places_.bridge->Position() + StartPoint + offset);
    Lie(pickup);
  }

  std::optional<double> Figure(std::string_view name) const override {
    if (name == "pickups.lying") return static_cast<double>(lying_.size());
    if (name == "pickups.offered") return screen_.IsShown();
    if (name == "pickup.x" || name == "pickup.z") {  // of the last one that fell
      const glm::vec3 place = lying_.empty() ? glm::vec3(0) : lying_.back()->Object().Position();
      return name == "pickup.x" ? place.x : place.z;
    }
    return std::nullopt;
  }

 private:
  BoosterPickup& Create(BoosterType type) {
    const BoostersSettings::Pickup& looks = settings_.Find(type);
    auto& pickup = *content_.Create(settings_.boosterTemplate, holder_.Parent()).Get<BoosterPickup>();
    pickup.type = type;
    pickup.model->SetModel(looks.model);
    pickup.glow->SetTint(PackedColour::Of(looks.colour));
    return pickup;
  }

  void Lie(BoosterPickup& pickup) {
    lying_.push_back(&pickup);
    pickup.glitter->Play();
    SceneObject& model = pickup.model->Object();
    const auto bob = [&model](float share) {
      const float swing = std::sin(share * glm::two_pi<float>());
      model.SetLocalPosition({0, BobHeight * (1 + swing) / 2, 0});
      model.SetLocalRotation(FromEuler({0, BobTurn * std::cos(share * glm::two_pi<float>()), 0}));
    };
    tweens_.Start(Tween(BobSeconds, bob).Ease(Easing::Linear).Loops(-1).Of(model));
    subscriptions_.On(pickup.touch->OnEnterTriggerEvent, [this, &pickup](Collider& other) {
      if (IsCharacter(other)) Touch(pickup);
    });
    pickup.touch->Object().SetActive(true);
  }

  void Touch(BoosterPickup& pickup) {
    if (!order_.IsWanted(pickup.type)) return Burst(pickup);
    if (screen_.IsShown()) {
      if (&pickup != offered_.Get()) touched_ = pickup;
      return;
    }
    offered_ = pickup;
    screen_.Offer(pickup.type, order_.CheckIsFirst(pickup.type) ? ButtonState::Reward : ButtonState::Free);
  }

  void Take(BoosterType type, Currency paid) {
    audio_.CollectItem();
    if (paid == Currency::Money) return boosters_.StartIAPBooster(type);
    if (paid == Currency::Nothing) order_.SetFirstBooster(type);
    boosters_.AddTimeBooster(type, paid == Currency::Nothing   ? BoosterPayment::Free
                                   : paid == Currency::Tickets ? BoosterPayment::Ticket
                                                               : BoosterPayment::Rewarded);
  }

  void Burst(BoosterPickup& pickup) {
    std::erase(lying_, &pickup);
    pickup.touch->Object().SetActive(false);
    pickup.glitter->Stop();
    animator_.Destroy(pickup.Object(), settings_.Find(pickup.type).colour);
  }

  Content& content_;
  Tweens& tweens_;
  InLevelObjectsHolder& holder_;
  BoostersSettings& settings_;
  BoosterSpawnAnimator& animator_;
  InLevelBoosterOrder& order_;
  BoostersController& boosters_;
  BoostersGetScreenEventController& screen_;
  LevelProgress& progress_;
  PathIndicatorSettings& places_;
  RemoteConfig& config_;
  AudioHandler& audio_;
  std::vector<BoosterPickup*> lying_;
  Ref<BoosterPickup> offered_;
  Ref<BoosterPickup> touched_;  // while another one is offered: its turn comes next
  Subscriptions subscriptions_;
};

}  // namespace

void BindBoostersInLevelController(Container& container) {
  container.Single<BoostersInLevelControllerImpl>().As<BoostersInLevelController, FigureSource>();
}
