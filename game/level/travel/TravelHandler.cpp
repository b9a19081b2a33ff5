#include "game/level/travel/TravelHandler.h"

#include "game/basics/core/GameProperties.h"
#include "game/basics/materials/ObjectPooling.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/level/field/FieldKind.h"
#include "game/level/field/LevelMapGenerator.h"
#include "game/level/field/LevelStateHandler.h"
#include "game/level/fuel/FuelTank.h"
#include "game/level/travel/LevelProgressController.h"

namespace {

constexpr int AchievedLevels[] = {0, 4, 9};  // indices that analytics hear of once more

class TravelHandlerImpl final : public TravelHandler, public Initializable {
 public:
  TravelHandlerImpl(LevelStateHandler& state, LevelProgressController& progress, FuelTankCapacityController& fuel,
                    ObjectPooling& pools, GameProperties& properties, PelloramAnalytics& analytics)
      : state_(state),
        progress_(progress),
        fuel_(fuel),
        pools_(pools),
        properties_(properties),
        analytics_(analytics) {}

  void Initialize() override {
    levelStarted_ = true;
    analytics_.Log(GameEvents::LevelStarted);
  }
  bool LevelStarted() const override { return levelStarted_; }

  void TravelCoreLevel(int levelIndex) override { OnChangedLevel.Raise(levelIndex); }

  void LeaveCoreLevel() override {
    analytics_.Log(GameEvents::LevelFinished, progress_.StarsCount());
    const int level = properties_.LevelIndex();
    if (std::find(std::begin(AchievedLevels), std::end(AchievedLevels), level) != std::end(AchievedLevels)) {
      analytics_.Log(GameEvents::LevelAchieved);
    }
    state_.RemoveStateAndLock();
    properties_.ClearLevelProgress();
    Reset();
    fuel_.Refueling();
  }
  void Reset() override { pools_.Reset(); }

 private:
  LevelStateHandler& state_;
  LevelProgressController& progress_;
  FuelTankCapacityController& fuel_;
  ObjectPooling& pools_;
  GameProperties& properties_;
  PelloramAnalytics& analytics_;
  bool levelStarted_ = false;
};

class InLevelMechanicImpl final : public InLevelMechanic {
 public:
  explicit InLevelMechanicImpl(Lazy<LevelMapGenerator> level) : level_(level) {}

  void Hide() override {
    level_->Kind().Hide();
    OnHidden.Raise();
  }

 private:
  Lazy<LevelMapGenerator> level_;
};

constexpr float Apart = 3;        // units on each axis, at least
constexpr float NewDistance = 6;  // from the object that was there first

class InLevelObjectsHandlerImpl final : public InLevelObjectsHandler {
 public:
  explicit InLevelObjectsHandlerImpl(Lazy<LevelMapGenerator> level) : level_(level) {}

  void Add(SceneObject& object) override {
    std::erase_if(placed_, [&object](const Placed& other) { return !other.object || other.object.Get() == &object; });
    for (const Placed& other : placed_) {
      if (!other.object->IsActiveInScene() || !IsWithin(object.Position(), other.place, Apart)) continue;
      const glm::vec3 way = MiddleOfItsBlock(object.Position()) - other.place;
      const float length = glm::length(way);
      object.SetPosition(other.place + (length > 1e-5f ? way / length * NewDistance : glm::vec3(0)));
    }
    placed_.push_back({object, object.Position()});
  }

 private:
  struct Placed {
    Ref<SceneObject> object;
    glm::vec3 place;  // where it comes to lie: it may still be on its way
  };

  static bool IsWithin(glm::vec3 a, glm::vec3 b, float reach) {
    return std::abs(a.x - b.x) < reach && std::abs(a.z - b.z) < reach;
  }
  glm::vec3 MiddleOfItsBlock(glm::vec3 place) const {
    for (const SceneObject& part : level_->Level().Children()) {
      if (part.Name().starts_with("Block4096") && IsWithin(part.Position(), place, PartSide / 2))
        return part.Position();
    }
    return glm::vec3(0);
  }
  Lazy<LevelMapGenerator> level_;
  std::vector<Placed> placed_;
};

}  // namespace

void BindTravelHandler(Container& container) {
  container.Single<TravelHandlerImpl>().As<TravelHandler>();
}
void BindInLevelMechanic(Container& container) {
  container.Single<InLevelMechanicImpl>().As<InLevelMechanic>();
}
void BindInLevelObjectsHandler(Container& container) {
  container.Single<InLevelObjectsHandlerImpl>().As<InLevelObjectsHandler>();
}
