#include "game/level/ground/Car.h"

#include "engine/scene/SceneObject.h"
#include "game/basics/core/SceneEffects.h"

constexpr double SecondsBetweenPops = 0.8;

void Car::ScaleDownScaleUp(std::function<void()> action) {
  if (!action && clock_.Time() < nextPop_) return;
  if (action) whileSmallest_.push_back(std::move(action));
  if (!Object().IsActiveInScene()) return Change();  // nobody sees it
  nextPop_ = clock_.Time() + SecondsBetweenPops;
  Object().StopRoutine(popping_);
  popping_ = Object().StartRoutine(Pop());
}

void Car::Change() {
  for (const auto& action : std::exchange(whileSmallest_, {})) action();
}

Routine Car::Pop() {
  std::function<void()> change = [this] { Change(); };
  Routine effect = VFXUtils::ScaleDownScaleUp(clock_, *model, glm::vec3(1), std::move(change));
  co_await std::move(effect);
}

namespace {

class CarProxyImpl final : public CarProxy {
 public:
  explicit CarProxyImpl(Car& car) : car_(car) {}
  Car& GetCar() const override { return car_; }
  SceneObject& Transform() const override { return car_.Object(); }
  SceneObject& SpawnPoint() const override { return *car_.spawnPoint; }
  SceneObject& Trunk() const override { return *car_.trunk; }

 private:
  Car& car_;
};

}  // namespace

void BindCarProxy(Container& container) {
  container.Single<CarProxyImpl>().As<CarProxy>();
}
