#include "game/selling/SellHandler.h"

#include <glm/gtc/constants.hpp>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/content/Content.h"
#include "game/boosters/BoostersController.h"
#include "game/core/GameProperties.h"
#include "game/cubes/CubesTypeChanger.h"
#include "game/cubes/FlyingCubes.h"
#include "game/field/LevelStateHandler.h"
#include "game/income/LevelEconomy.h"
#include "game/island/IslandTriggers.h"
#include "game/materials/CuttableObjectProperties.h"
#include "game/materials/ObjectPooling.h"
#include "game/selling/RewardCoinsHandler.h"
#include "game/services/PelloramAnalytics.h"
#include "game/sounds/AudioHandler.h"
#include "game/sounds/HapticService.h"

namespace {

constexpr double SendEventCooldown = 5;  // seconds
constexpr float ShredArc = 8.5f;
constexpr float SellBoosterRate = 1.2f;

struct ShredFlight {
  Ref<SceneObject> cube;
  glm::vec3 start;
  int cubeNumber;  // 0: it was sold before
  float progress = 0;
};

class SellHandlerImpl final : public SellHandler, public Tickable {
 public:
  SellHandlerImpl(Clock& clock, Random& random, Content& content, SellBuildingCollider& sellZone,
                  GameProperties& properties, LevelStateHandler& state, ObjectPooling& pools, CubesTypeChanger& types,
                  CollectableCubeEconomy& economy, BoostersController& boosters, RewardCoinsHandler& coins,
                  FlyingCubes& flying, HapticService& haptics, AudioHandler& audio, PelloramAnalytics& analytics)
      : clock_(clock),
        random_(random),
        gold_(content.FindColour("coin")),
        sellZone_(sellZone),
        properties_(properties),
        state_(state),
        pools_(pools),
        types_(types),
        economy_(economy),
        boosters_(boosters),
        coins_(coins),
        flying_(flying),
        haptics_(haptics),
        audio_(audio),
        analytics_(analytics) {}

  void MoveCubeToShredder(SceneObject& cube, int cubeNumber) override {
    OnCollectableStateChanged.Raise(cube, CollectableState::Sold);
    const float rate = boosters_.CheckActiveBooster(BoosterType::Sell) ? SellBoosterRate : 1;
    Sell(cube, rate);
    OnCubeShreddedCount.Raise(1);
    flights_.push_back({cube, cube.Position(), cubeNumber});
  }

  void MoveCubeToShredderWithoutSell(SceneObject& cube, bool isNeedCounting) override {
    OnCollectableStateChanged.Raise(cube, CollectableState::Sold);
    if (isNeedCounting) {
      coins_.AddValue(economy_.GetPriceAt());
      OnCubeShreddedCount.Raise(1);
    }
    flights_.push_back({cube, cube.Position(), 0});
  }

  void SellCubeAll(std::span<SceneObject* const> cubes) override {
    OnUnload.Raise();
    haptics_.ShredCube();
    for (SceneObject* cube : cubes) Sell(*cube, 1);
    OnCubeShreddedCount.Raise(static_cast<int>(cubes.size()));
    SendUnloaded();
    OnUnloadEnded.Raise();
  }

  void Tick() override {
    for (std::size_t i = 0; i < flights_.size(); ++i) {
      ShredFlight& flight = flights_[i];
      if (!flight.cube) continue;
      flight.progress += random_.Range(1.8f, 2.2f) * clock_.DeltaTime();
      const float way = std::min(flight.progress, 1.f);
      glm::vec3 position = glm::mix(flight.start, sellZone_.shredPoint->Position(), way);
      position.y += ShredArc * std::sin(glm::pi<float>() * way);
      flight.cube->SetPosition(position);
      if (way >= 1) Shred(*std::exchange(flight.cube, {}), flight.cubeNumber);
    }
    std::erase_if(flights_, [](const ShredFlight& flight) { return !flight.cube; });
  }

 private:
  /// Out of the trunk's record and into the pile's sum, in one moment.
  void Sell(SceneObject& cube, float rate) {
    const int power = cube.Get<CuttableObjectProperties>()->difficulty;
    state_.RemovePosition(static_cast<std::uint64_t>(power), InLevelObjectType::CollectedCube);
    coins_.AddValue(economy_.GetPriceAt() * rate);
  }

  void Shred(SceneObject& cube, int cubeNumber) {
    flying_.Chips(gold_, sellZone_.shredPoint->Position(), {0, 7, -3}, 2);
    if (cubeNumber > 0) {
      OnUnload.Raise();
      haptics_.ShredCube();
      audio_.DollarHandle(cubeNumber != 1);
    }
    if (cubeNumber == 1) {
      SendUnloaded();
      OnUnloadEnded.Raise();
    }
    cube.SetActive(false);
    pools_.AcceptAvailable(types_.GetCollectableCubeInLevelObjectType(cube.Get<CuttableObjectProperties>()->difficulty),
                           cube);
    coins_.ShowCoin();
  }

  void SendUnloaded() {
    if (clock_.RealTime() - lastTimeSendEvent_ < SendEventCooldown) return;
    lastTimeSendEvent_ = clock_.RealTime();
    analytics_.LogEvent("Car Unloaded", {{"coins", std::to_string(properties_.MoneyAmount())}});
  }

  Clock& clock_;
  Random& random_;
  Colour gold_;
  SellBuildingCollider& sellZone_;
  GameProperties& properties_;
  LevelStateHandler& state_;
  ObjectPooling& pools_;
  CubesTypeChanger& types_;
  CollectableCubeEconomy& economy_;
  BoostersController& boosters_;
  RewardCoinsHandler& coins_;
  FlyingCubes& flying_;
  HapticService& haptics_;
  AudioHandler& audio_;
  PelloramAnalytics& analytics_;
  double lastTimeSendEvent_ = 0;  // real time
  std::vector<ShredFlight> flights_;
};

}  // namespace

void BindSellHandler(Container& container) {
  container.Single<SellHandlerImpl>().As<SellHandler>();
}
