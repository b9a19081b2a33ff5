#include "game/level/drone/DroneView.h"

#include <cmath>
#include <deque>
#include <glm/gtc/constants.hpp>

#include "engine/base/Clock.h"
#include "engine/content/Content.h"
#include "engine/scene/Flights.h"
#include "engine/scene/ObjectTweens.h"
#include "game/basics/core/SceneObjectExtensions.h"
#include "game/level/collecting/ScrapingCollectablePosFixer.h"
#include "game/level/ground/BoostersSettings.h"
#include "game/level/ground/Car.h"
#include "game/level/ground/UpgradeController.h"

namespace {

constexpr float FlyingHeight = 4;  // above the template's own
constexpr float BehindTrunk = 5;   // units, where it appears
constexpr float AheadOfCar = 3;
constexpr float Arrived = 0.2f;
constexpr float NoseDown = 20;                    // degrees while it flies
constexpr float PointTurn = 10, CarTurn = 5;      // degrees a frame
constexpr float FollowStep = 0.3f;                // units a frame
constexpr float SwingFrom = 10, SwingUntil = 5;   // units from its aim
constexpr float SwingAngle = 50;                  // degrees between both ways, at most
constexpr int SwingFrames = 77, SwingWhole = 75;  // it ends a little past its aim
constexpr float SwingWidth = 4, SwingBank = 30;
constexpr float BobbingHeight = 0.5f;
constexpr float SlotSize = 0.5f;  // of the trunk's grid: 3 by 3 cubes a layer
constexpr int LayerCubes = 9, LastSlot = 540, LastFlyingLayer = 60;
constexpr float LoadArc = 3;

class DroneViewImpl final : public DroneView, public Initializable, public Tickable {
 public:
  DroneViewImpl(Content& content, Scene& scene, BoostersSettings& settings, Clock& clock, Tweens& tweens, CarProxy& car,
                Lazy<AllUpgradesHolder> lines, ScrapingCollectablePosFixer& shards)
      : drone_(content.Create(settings.droneTemplate, scene)),
        model_(SceneObjectExtensions::RequireChild(&drone_, 0)),
        trunk_(SceneObjectExtensions::RequireChild(&model_, "DroneTrunk")),
        clock_(clock),
        tweens_(tweens),
        car_(car),
        lines_(lines),
        shards_(shards) {
    drone_.SetPosition(drone_.Position() + glm::vec3(0, FlyingHeight, 0));
    drone_.SetActive(false);
  }

  void Initialize() override { trunk_.SetLocalScale(car_.Trunk().LocalScale()); }

  void ShowDrone(glm::vec3 position) override {
    drone_.SetActive(true);
    drone_.SetPosition({position.x, drone_.Position().y, position.z - BehindTrunk});
    drone_.SetLocalScale(glm::vec3(0));
    Play(Tween::Sequence().Append(ScaleTo(drone_, glm::vec3(1), 0.5f)).Append(TurnBack(0.5f)));
  }
  void HideDrone() override {
    Play(Tween::Sequence().Append(ScaleTo(drone_, glm::vec3(0), 1)).OnComplete([this] { drone_.SetActive(false); }));
  }

  bool MoveToPoint(glm::vec3 point) override {
    const glm::vec3 goal(point.x, drone_.Position().y, point.z);
    Step(goal, Speed(), PointTurn);
    return drone_.Position() == goal;
  }

  bool MoveToCar() override {
    const glm::vec3 aim = Aim();
    if (swing_ == 0) {
      const float distance = glm::distance(drone_.Position(), aim);
      const bool sameWay = std::abs(SignedAngle(car_.Transform().Forward(), drone_.Forward(), {0, 1, 0})) < SwingAngle;
      if (distance <= SwingUntil || distance >= SwingFrom || !sameWay) {
        Step(aim, Speed(), CarTurn);
        return glm::distance(drone_.Position(), aim) <= Arrived;
      }
      swingStart_ = drone_.Position();
    }
    Swing(aim);
    if (swing_ < SwingFrames) return false;
    swing_ = 0;
    return true;
  }
  void StopCurrentMove() override { swing_ = 0; }
  void FollowCar() override { Step(Aim(), FollowStep, CarTurn); }

  void CollectCubeFromCar(std::vector<SceneObject*> cubes) override {
    for (std::size_t i = 0; i < cubes.size(); ++i) {
      const int place = static_cast<int>(i), layer = place / LayerCubes;
      SceneObject& cube = *cubes[i];
      const glm::vec3 slot = SlotOf(std::min(LastSlot, place));
      if (layer > LastFlyingLayer) {
        Stow(cube, slot);
        continue;
      }
      Flight flight{cube, 0.6f + 0.025f * static_cast<float>(layer), slot, trunk_};
      flight.arc = LoadArc;
      flight.turns = true;
      flight.onLanding = [this, slot](SceneObject& landed) { Stow(landed, slot); };
      flights_.Start(std::move(flight));
    }
    cubes_.assign(cubes.begin(), cubes.end());
  }
  std::vector<SceneObject*> HandOver(int most) override {
    flights_.Clear();
    std::vector<SceneObject*> cubes;
    while (!cubes_.empty() && static_cast<int>(cubes.size()) < most) {
      if (SceneObject* cube = cubes_.front().Get()) {
        cube->SetParent(nullptr);
        cubes.push_back(cube);
      }
      cubes_.pop_front();
    }
    return cubes;
  }

  void Tick() override {
    if (!drone_.IsActive()) return;
    const auto time = static_cast<float>(std::fmod(clock_.Time(), glm::two_pi<double>()));
    model_.SetLocalPosition({0, BobbingHeight * std::abs(std::sin(time)), 0});
    flights_.Advance(clock_.DeltaTime());
  }

 private:
  /// Units a frame.
  float Speed() const { return lines_->Get(UpgradeType::DroneSpeed).UpgradeValue(); }
  glm::vec3 Aim() const {
    const SceneObject& car = car_.Transform();
    const glm::vec3 ahead = car.Position() + car.Forward() * AheadOfCar;
    return {ahead.x, drone_.Position().y, ahead.z};
  }

  void Step(glm::vec3 goal, float distance, float degrees) {
    const glm::vec3 before = drone_.Position(), way = goal - before;
    drone_.SetPosition(MoveTowards(before, goal, distance));
    if (glm::length(way) < 1e-5f) return;
    drone_.SetRotation(RotateTowards(drone_.Rotation(), LookRotation(way) * FromEuler({NoseDown, 0, 0}), degrees));
  }

  void Swing(glm::vec3 aim) {
    const float time = static_cast<float>(++swing_) / SwingWhole, share = std::min(time, 1.f);
    const float side = glm::sign(car_.Transform().Forward().x), arc = 1 - (2 * time - 1) * (2 * time - 1);
    const glm::vec3 place = glm::mix(swingStart_, aim, share) + glm::vec3(SwingWidth * side * arc, 0, 0);
    const glm::vec3 way = place - drone_.Position();
    if (glm::length(way) > 1e-5f) {
      const glm::quat bank = FromEuler({0, 0, SwingBank * std::sin(time * glm::half_pi<float>())});
      drone_.SetRotation(Blend(drone_.Rotation(), LookRotation(way) * bank, share));
    }
    drone_.SetPosition(place);
  }

  glm::vec3 SlotOf(int place) const {
    const int column = place % 3, row = place % LayerCubes / 3, layer = place / LayerCubes;
    return glm::vec3(column - 1, layer, row - 1) * SlotSize + glm::vec3(0, shards_.Fixer(column, row), 0);
  }
  void Stow(SceneObject& cube, glm::vec3 slot) {
    cube.SetParent(&trunk_, SceneObject::Keep::LocalPose);
    cube.SetLocalPose({slot, {1, 0, 0, 0}, glm::vec3(1)});
  }

  Tween TurnBack(float seconds) {
    const glm::quat from = drone_.Rotation(), to = FromEuler({0, 180, 0});
    return Tween(seconds, [this, from, to](float share) { drone_.SetRotation(Blend(from, to, share)); });
  }
  void Play(Tween change) {
    tweens_.Stop(change_);
    change_ = tweens_.Start(std::move(change).Of(drone_));
  }

  SceneObject& drone_;
  SceneObject& model_;
  SceneObject& trunk_;
  Clock& clock_;
  Tweens& tweens_;
  CarProxy& car_;
  Lazy<AllUpgradesHolder> lines_;
  ScrapingCollectablePosFixer& shards_;
  std::deque<Ref<SceneObject>> cubes_;
  Flights flights_;  // from the vehicle
  TweenId change_;   // it comes or goes
  int swing_ = 0;    // frames of a swing that are done
  glm::vec3 swingStart_{0};
};

}  // namespace

void BindDroneView(Container& container) {
  container.Single<DroneViewImpl>().As<DroneView>();
}
