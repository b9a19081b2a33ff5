#include "game/level/collecting/CollectablesFactory.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/physics/Body.h"
#include "game/level/field/FieldKind.h"
#include "game/level/field/LevelMapGenerator.h"
#include "game/level/field/LevelStateHandler.h"
#include "game/level/ground/Car.h"

namespace {

constexpr float SecondsOfDrop = 0.9f;  // in which one comes to rest
constexpr float BesideField = 2;       // units that it may lie off the level's parts
constexpr float TailLength = 3;        // of the vehicle

glm::vec3 AtMost(glm::vec3 way, float length) {
  const float whole = glm::length(way);
  return whole > length ? way * (length / whole) : way;
}

class CollectablesFactoryImpl final : public CollectablesFactory {
 public:
  CollectablesFactoryImpl(Clock& clock, Random& random, LevelMapGenerator& level, LevelStateHandler& state,
                          CarProxy& car)
      : clock_(clock), random_(random), level_(level), state_(state), car_(car) {}

  std::unordered_set<std::uint64_t>& CollectedCubesInstanceIds() override { return collected_; }
  std::unordered_map<std::uint64_t, double>& CollectableCubeAvailability() override { return made_; }

  SceneObject& CreateCube(int materialIndex) override {
    SceneObject& cube = level_.Kind().AcquireCollectable(materialIndex, nullptr, true, true);
    state_.UpdatePosition(cube.Id(), InLevelObjectType::CollectableCube, car_.SpawnPoint().Position(), {1, 0, 0, 0},
                          materialIndex);
    made_[cube.Id()] = clock_.RealTime();
    collected_.erase(cube.Id());
    return cube;
  }

  void DropCube(int materialIndex, glm::vec3 place, glm::vec3 speed, glm::vec3 spin) override {
    SceneObject& cube = CreateCube(materialIndex);
    glm::vec3 start = car_.Transform().TransformPoint(place);
    // A vehicle with its back to the wall drops nothing behind it.
    if (const glm::vec3 way = WayToField(start); glm::length(way) > BesideField) start += AtMost(way, TailLength);
    cube.SetPosition(start);
    const glm::vec3 flight = glm::vec3(speed.x, 0, speed.z) * SecondsOfDrop;
    if (const glm::vec3 back = WayToField(start + flight); glm::length(back) > BesideField) {
      const glm::vec3 inwards = AtMost(flight + back, glm::length(flight)) * random_.Range(0.2f, 1.f) / SecondsOfDrop;
      speed = {inwards.x, speed.y, inwards.z};
    }
    Body& body = *cube.Get<Body>();
    body.SetVelocity(speed);
    body.SetAngularVelocity(spin);
  }

 private:
  glm::vec3 WayToField(glm::vec3 place) const { return level_.NearestPlace(place) - glm::vec3(place.x, 0, place.z); }

  Clock& clock_;
  Random& random_;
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
