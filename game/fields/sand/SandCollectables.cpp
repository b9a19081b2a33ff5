#include "game/fields/sand/SandCollectables.h"

#include "engine/base/Random.h"
#include "game/basics/services/RemoteConfig.h"
#include "game/level/collecting/CollectablesFactory.h"
#include "game/level/ground/Car.h"

namespace {

constexpr float CubeDropSpeed = 6;      // units a second
constexpr glm::vec3 Tail{0, 1, -2.5f};  // from the vehicle: where cubes drop out

class SandCollectablesImpl final : public SandCollectables {
 public:
  SandCollectablesImpl(Random& random, CarProxy& car, CollectablesFactory& factory, RemoteConfig& config)
      : random_(random),
        car_(car),
        factory_(factory),
        progressForBatch_(config.CollectableCubeRate()),
        cubesInBatch_(config.CubesSpawnRate()) {}

  void SpawnCollectables(int progress, int materialIndex) override {
    if (batches_ < progress / progressForBatch_) ThrowBatch(materialIndex);
  }
  int SpawnedCount() const override { return batches_ * cubesInBatch_; }
  void Restore(int spawned) override { batches_ = spawned / cubesInBatch_; }

 private:
  /// To both sides in turn, and back.
  void ThrowBatch(int materialIndex) {
    ++batches_;
    const SceneObject& vehicle = car_.Transform();
    const glm::vec3 right = vehicle.Right(), ahead = vehicle.Forward(), up(0, 1, 0);
    float side = -1;
    for (int i = 0; i < cubesInBatch_; ++i, side = -side) {
      const glm::vec3 way = (right * side - ahead) * std::sqrt(0.5f) + 1.5f * up;
      factory_.DropCube(materialIndex, Tail + glm::vec3(side * random_.Range(0.f, 1.5f), 0, 0), way * CubeDropSpeed,
                        glm::vec3(random_.Range(-5, 5), random_.Range(-5, 5), random_.Range(-5, 5)));
    }
  }

  Random& random_;
  CarProxy& car_;
  CollectablesFactory& factory_;
  int progressForBatch_;
  int cubesInBatch_;
  int batches_ = 0;
};

}  // namespace

void BindSandCollectables(Container& container) {
  container.Single<SandCollectablesImpl>().As<SandCollectables>();
}
