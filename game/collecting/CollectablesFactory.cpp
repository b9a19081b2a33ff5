#include "game/collecting/CollectablesFactory.h"

#include "engine/base/Clock.h"
#include "game/field/FieldKind.h"
#include "game/field/LevelMapGenerator.h"
#include "game/field/LevelStateHandler.h"
#include "game/vehicle/Car.h"

namespace {

class CollectablesFactoryImpl final : public CollectablesFactory {
 public:
  CollectablesFactoryImpl(Clock& clock, LevelMapGenerator& level, LevelStateHandler& state, CarProxy& car)
      : clock_(clock), level_(level), state_(state), car_(car) {}

  std::unordered_set<std::uint64_t>& CollectedCubesInstanceIds() override { return collected_; }
  std::unordered_map<std::uint64_t, double>& CollectableCubeAvailability() override { return made_; }

  SceneObject& CreateCube(int power) override {
    SceneObject& cube = level_.Kind().AcquireCollectable(power, nullptr, true, true);
    state_.UpdatePosition(cube.Id(), InLevelObjectType::CollectableCube, car_.SpawnPoint().Position(), {1, 0, 0, 0},
                          power);
    made_[cube.Id()] = clock_.RealTime();
    collected_.erase(cube.Id());
    return cube;
  }

 private:
  Clock& clock_;
  LevelMapGenerator& level_;
  LevelStateHandler& state_;
  CarProxy& car_;
  std::unordered_set<std::uint64_t> collected_;
  std::unordered_map<std::uint64_t, double> made_;
};

}  // namespace

void BindCollectablesFactory(Container& container) {
  container.Single<CollectablesFactoryImpl>().As<CollectablesFactory>();
}
