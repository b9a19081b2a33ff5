#include "game/wardrobe/garage/CarPartsHandler.h"

#include "engine/base/Tween.h"
#include "engine/content/Content.h"
#include "game/basics/core/Figures.h"
#include "game/basics/core/InLevelObjectsHolder.h"
#include "game/basics/core/Player.h"
#include "game/level/boosters/BoosterSpawnAnimator.h"
#include "game/level/field/LevelProgress.h"
#include "game/level/ground/Car.h"
#include "game/level/island/IslandTriggers.h"
#include "game/level/vehicle/CarDetailer.h"
#include "game/wardrobe/garage/CarPartSaveScreen.h"
#include "game/wardrobe/garage/GarageDatabase.h"
#include "game/wardrobe/garage/GarageSettings.h"
#include "game/wardrobe/garage/PartsTimeInfo.h"

namespace {

constexpr float SecondsToCar = 34 / 60.f, FlyHeight = 5;
constexpr float TurnSeconds = 4;  // once round, while it lies

constexpr CarPartType Other(CarPartType type) {
  return type == CarPartType::Arch ? CarPartType::Pipe : CarPartType::Arch;
}

class CarPartsHandlerImpl final : public CarPartsHandler, public FigureSource, public Initializable {
 public:
  CarPartsHandlerImpl(GarageDatabase& garage, GarageSettings& settings, PartsTimeInfo& onTrial, Player& properties,
                      LevelProgress& progress, CarPartSaveScreenEventsController& screen,
                      BoosterSpawnAnimator& animator, InLevelObjectsHolder& holder, Content& content, CarProxy& car,
                      CarDetailer& detailer, Tweens& tweens)
      : garage_(garage),
        settings_(settings),
        onTrial_(onTrial),
        properties_(properties),
        progress_(progress),
        screen_(screen),
        animator_(animator),
        holder_(holder),
        content_(content),
        car_(car),
        detailer_(detailer),
        tweens_(tweens) {}

  void Initialize() override {
    const int level = properties_.LevelIndex();
    garage_.SetInLevel(std::nullopt);
    if (!garage_.CheckAvailableGarage(level) || garage_.AllItemAvailable()) return;
    isThereOne_ = garage_.GetCollectedPartInLevel(level).amountCollectedParts > 0;
    subscriptions_.On(progress_.OnCutCountEvent, this, &CarPartsHandlerImpl::Cut);
    subscriptions_.On(screen_.OnShowTookPart, [this] { FlyToCar(); });
    subscriptions_.On(screen_.OnDestroyTookPart, [this] {
      animator_.Destroy(lying_->Object(), {1, 1, 1, 1});
      Forget();
    });
  }

  std::optional<double> Figure(std::string_view name) const override {
    if (name == "carParts.lying") return static_cast<bool>(lying_);
    if (name == "carPart.x") return lying_ ? lying_->Object().Position().x : 0;
    if (name == "carPart.z") return lying_ ? lying_->Object().Position().z : 0;
    return std::nullopt;
  }

 private:
  void Cut(int count) {
    if (isThereOne_ || count % settings_.cutsBetweenParts != 0) return;
    if (!onTrial_.PartTimeInfo().empty() || screen_.IsOffering()) return;
    GarageData& data = garage_.Data();
    using enum CarPartCostType;
    const bool isVipsTurn = data.nextCostPartInField == Vip;
    const CarPartType asked = data.nextPartInField;
    if (TryCreate(asked, isVipsTurn ? Vip : Standard)) return;
    if (TryCreate(asked, isVipsTurn ? Standard : Vip) && isVipsTurn) {
      data.nextPartInField = Other(type_);
      garage_.Save();
    }
  }

  /// Standard and VIP parts take turns, and after each VIP one so do arches and pipes.
  bool TryCreate(CarPartType asked, CarPartCostType costType) {
    type_ = asked;
    std::optional<int> index = garage_.TryGetForCreateOnField(asked, costType);
    if (!index) {
      type_ = Other(asked);
      index = garage_.TryGetForCreateOnField(type_, costType);
    }
    if (!index) return false;
    const bool isVip = costType == CarPartCostType::Vip;
    GarageData& data = garage_.Data();
    CollectedPartInLevel& level = garage_.GetCollectedPartInLevel(properties_.LevelIndex());
    level.lastDetail = asked;
    level.lastCost = costType;
    data.nextPartInField = isVip ? Other(asked) : asked;
    data.nextCostPartInField = isVip ? CarPartCostType::Standard : CarPartCostType::Vip;
    garage_.Save();
    Drop(*index);
    return true;
  }

  void Drop(int index) {
    index_ = index;
    isThereOne_ = true;
    garage_.SetInLevel(std::pair(type_, index));
    auto& pickup = *content_.Create({"finds/carPart"}, holder_.Parent()).Get<CarPartPickup>();
    lying_ = pickup;
    pickup.model->SetPart(type_, index);
    subscriptions_.On(pickup.touch->OnEnterTriggerEvent, [this](Collider& other) {
      if (IsCharacter(other)) screen_.ShowTakeScreen(type_, index_);
    });
    animator_.Drop(pickup.Object(), [this, &pickup] {
      pickup.touch->Object().SetActive(true);
      pickup.glitter->Play();
      SceneObject& model = pickup.model->Object();
      const auto turn = [&model](float share) { model.SetLocalRotation(FromEuler({0, 360 * share, 0})); };
      tweens_.Start(Tween(TurnSeconds, turn).Ease(Easing::Linear).Loops(-1).Of(model));
    });
  }

  void FlyToCar() {
    SceneObject& part = lying_->Object();
    Forget();
    tweens_.StopAllOf(part);
    const auto fly = [this, &part, from = part.Position()](float share) {
      const float height = FlyHeight * std::sin(glm::pi<float>() * share);
      part.SetPosition(glm::mix(from, car_.Transform().Position(), share) + glm::vec3(0, height, 0));
    };
    tweens_.Start(Tween(SecondsToCar, fly)
                      .Ease(Easing::Linear)
                      .OnComplete([this, &part, type = type_, index = index_] {
                        detailer_.ActiveDetail(type, index);
                        part.Destroy();
                      })
                      .Of(part));
  }

  /// It no longer lies there.
  void Forget() {
    lying_->touch->Object().SetActive(false);
    lying_->glitter->Stop();
    lying_ = {};
    garage_.SetInLevel(std::nullopt);
  }

  GarageDatabase& garage_;
  GarageSettings& settings_;
  PartsTimeInfo& onTrial_;
  Player& properties_;
  LevelProgress& progress_;
  CarPartSaveScreenEventsController& screen_;
  BoosterSpawnAnimator& animator_;
  InLevelObjectsHolder& holder_;
  Content& content_;
  CarProxy& car_;
  CarDetailer& detailer_;
  Tweens& tweens_;
  bool isThereOne_ = false;  // has been, on this level: there is no second one
  Ref<CarPartPickup> lying_;
  CarPartType type_ = CarPartType::Arch;
  int index_ = 0;
  Subscriptions subscriptions_;
};

}  // namespace

void BindCarPartsHandler(Container& container) {
  container.Single<CarPartsHandlerImpl>().As<CarPartsHandler, FigureSource>();
}
