#include "game/level/ghosts/GhostPlayerController.h"

#include "engine/base/Random.h"
#include "engine/content/Content.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphics.h"
#include "engine/ui/OverWorld.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/basics/core/SceneObjectExtensions.h"
#include "game/level/ghosts/GhostPlayerUpdater.h"

namespace {

constexpr float CloseEnough = 0.4f;  // units
constexpr float TurnSeconds = 0.3f;  // for the turn towards the next goal, however far
constexpr float DegreesAUnit = 50;   // of the wheels

class GhostPlayerControllerImpl final : public GhostPlayerController {
 public:
  GhostPlayerControllerImpl(Scene& scene, Content& content, Clock& clock, Random& random, WaitingView& waiting,
                            GhostPlayerUpdater& updater, FakeUserNicks& nicks)
      : clock_(clock),
        random_(random),
        waiting_(waiting),
        updater_(updater),
        nicks_(nicks),
        root_(content.Create({"ghosts/vehicle"}, scene)),
        car_(SceneObjectExtensions::RequireComponent<GhostPlayerCar>(&root_)),
        nickname_(content.CreateAsleep({"ghosts/nickname"}, scene, &scene.FindFirst<Canvas>(true)->Object())) {
    nickname_.Get<OverWorld>()->target = root_;
    nickname_.SetSiblingIndex(0);  // below everything else
    scene.WakeUp(nickname_);
    ReturnToLevel();
  }

  SceneObject& Transform() const override { return root_; }
  float BladeSize() const override { return updater_.BladeWidth(info_.BladeSize); }

  void SpawnPosition(glm::vec3 point) override {
    glm::quat turn = random_.Rotation();
    turn.x = turn.z = 0;
    root_.SetWorldPose({point, glm::normalize(turn), glm::vec3(1)});
  }
  void ReturnToLevel() override {
    updater_.SetStartUpgrade(car_, info_);
    nickname_.GetInChildren<Label>(true)->SetText(nicks_.GetRandom());
    nickname_.GetInChildren<Image>(true)->SetSprite(nicks_.GetFlagSprite());
  }
  void Show() override { SetSeen(true); }
  void Hide() override { SetSeen(false); }
  void Disable() override {
    StopMove();
    root_.Destroy();
    nickname_.Destroy();
  }

  Routine MoveTopPosition(glm::vec3 point) override {
    const glm::vec3 start = root_.Position(), way = point - start;
    const float length = glm::length(way);
    const glm::vec3 ahead = length > 1e-5f ? way / length : glm::vec3(0), side(ahead.z, ahead.y, -ahead.x);
    const int bends = random_.Range(0, static_cast<int>(length) / random_.Range(1, 4));
    for (int i = 0; i <= bends; ++i) {
      const float share = static_cast<float>(i) / static_cast<float>(bends + 1);
      const auto aside = static_cast<float>(random_.Range(-1, 1));
      co_await DriveStraight(i == bends ? point : start + way * share + side * aside);
      if (random_.Range(0, 30) == 0) {
        co_await Seconds(random_.Range(0.5f, 2.5f));
      } else if (random_.Range(0, 200) == 0) {
        co_await Seconds(random_.Range(3.f, 6.f));
      }
    }
  }
  void MoveToPoint(glm::vec3 point) override {
    StopMove();
    move_ = waiting_.StartRoutine(MoveTopPosition(point));
  }
  void StopMove() override { waiting_.StopRoutine(std::exchange(move_, {})); }

  void Upgrade() override { updater_.UpgradeCar(car_, info_); }
  void MaxUpgrade() override { updater_.MaxUpgrade(car_, info_); }
  void ChangeBody() override { updater_.ChangeBody(car_); }
  void ChangeDetails() override { updater_.ChangeDetails(car_); }

 private:
  /// Each frame, so that it moves as smoothly as the player's own vehicle.
  Routine DriveStraight(glm::vec3 goal) {
    const glm::vec3 way = goal - root_.Position();
    const float turn = glm::length(way) > 1e-5f ? AngleBetween(root_.Rotation(), LookRotation(way)) : 0;
    while (glm::distance(root_.Position(), goal) > CloseEnough) {
      const glm::vec3 before = root_.Position();
      const float step = updater_.Speed(info_.WheelsIndex) * clock_.DeltaTime();
      const glm::vec3 place = MoveTowards(before, goal, step);
      const float degrees = turn * clock_.DeltaTime() / TurnSeconds;
      const glm::quat rotation =
          place == goal ? root_.Rotation() : RotateTowards(root_.Rotation(), LookRotation(goal - place), degrees);
      root_.SetWorldPose({place, rotation, glm::vec3(1)});
      car_.look->TurnWheels(step * DegreesAUnit);
      co_await NextFrame();
    }
  }

  void SetSeen(bool isSeen) {
    root_.SetActive(isSeen);
    nickname_.SetActive(isSeen);
  }

  Clock& clock_;
  Random& random_;
  WaitingView& waiting_;
  GhostPlayerUpdater& updater_;
  FakeUserNicks& nicks_;
  SceneObject& root_;
  GhostPlayerCar& car_;
  SceneObject& nickname_;
  GhostPlayerUpgradeInfo info_;
  RoutineId move_;
};

}  // namespace

void BindGhostPlayerController(Container& container) {
  container.Makes<GhostPlayerControllerImpl, GhostPlayerController>();
}
