#include "game/level/boosters/BoosterSpawnAnimator.h"

#include "engine/base/Random.h"
#include "engine/scene/ObjectTweens.h"
#include "game/basics/sounds/AudioHandler.h"
#include "game/level/cubes/FlyingCubes.h"
#include "game/level/field/LevelMapGenerator.h"
#include "game/level/island/TravelHandler.h"
#include "game/level/vehicle/Car.h"

namespace {

constexpr float Behind = 3;                 // units from the vehicle to where things come out
constexpr float Nearest = 3, Farthest = 5;  // from there to where they come to lie ...
constexpr float Aside = 3;                  // ... and as much to either side
constexpr float FreeRound = 5;              // of the vehicle: it must not touch what it has not seen
constexpr float JumpSeconds = 1, JumpHeight = 1.5f, Jumps = 3;
constexpr float GrowSeconds = 0.5f, ShrinkSeconds = 0.25f;
constexpr int Sparks = 22;

class BoosterSpawnAnimatorImpl final : public BoosterSpawnAnimator {
 public:
  BoosterSpawnAnimatorImpl(CarProxy& car, LevelMapGenerator& level, InLevelObjectsHandler& lying, Tweens& tweens,
                           Random& random, FlyingCubes& flying, AudioHandler& audio)
      : car_(car), level_(level), lying_(lying), tweens_(tweens), random_(random), flying_(flying), audio_(audio) {}

  void Drop(SceneObject& object, std::function<void()> onLanding) override {
    audio_.DropItem();
    const glm::vec3 from = car_.SpawnPoint().Position() - car_.Transform().Forward() * Behind;
    const glm::vec3 to = FindPlace(object);
    const auto leap = [&object, from, to](float share) {
      const float height = std::fmod(share * Jumps, 1.f);
      object.SetPosition(glm::mix(from, to, share) + glm::vec3(0, 4 * JumpHeight * height * (1 - height), 0));
    };
    leap(0);
    object.SetLocalScale(glm::vec3(0));
    tweens_.Start(Tween(JumpSeconds, leap).Ease(Easing::Linear).OnComplete(std::move(onLanding)).Of(object));
    tweens_.Start(ScaleTo(object, glm::vec3(1), GrowSeconds).Of(object));
  }

  void Destroy(SceneObject& object, Colour sparks) override {
    tweens_.StopAllOf(object);
    tweens_.Start(ScaleTo(object, glm::vec3(0), ShrinkSeconds)
                      .OnComplete([this, &object, sparks] {
                        flying_.Chips(sparks, object.Position() + glm::vec3(0, 1, 0), {0, 9, 0}, Sparks);
                        object.Destroy();
                      })
                      .Of(object));
  }

 private:
  /// Behind the vehicle, or on its other sides when a wall is there.
  glm::vec3 FindPlace(SceneObject& object) const {
    const glm::vec3 vehicle = car_.SpawnPoint().Position();
    const glm::vec3 back = -car_.Transform().Forward(), side = car_.Transform().Right();
    const float far = Behind + random_.Range(Nearest, Farthest), aside = random_.Range(-Aside, Aside);
    glm::vec3 place(0);
    for (const glm::vec3 way : {back * far + side * aside, side * far, -side * far, -back * far}) {
      object.SetPosition(level_.NearestPlace(vehicle + way));
      lying_.Add(object);
      place = level_.NearestPlace(object.Position());
      if (glm::distance(place, {vehicle.x, 0, vehicle.z}) >= FreeRound) break;
    }
    return place;
  }

  CarProxy& car_;
  LevelMapGenerator& level_;
  InLevelObjectsHandler& lying_;
  Tweens& tweens_;
  Random& random_;
  FlyingCubes& flying_;
  AudioHandler& audio_;
};

}  // namespace

void BindBoosterSpawnAnimator(Container& container) {
  container.Single<BoosterSpawnAnimatorImpl>().As<BoosterSpawnAnimator>();
}
