#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Tween.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/journey/map/MapScene.h"

namespace {

constexpr float FollowSpeed = 30;  // units a second, at least
constexpr float DescentSeconds = 0.5f;
constexpr float ZoomWay = 0.6f;     // units down and ahead for each of the zoom
constexpr float FocusAhead = 6.5f;  // of the camera's point: what stands there is in the middle when it has come down
constexpr float MapShadowsAhead = 12;
constexpr float UsualAspect = 9 / 16.f;

class MapCameraControllerImpl final : public MapCameraController, public Initializable, public LateTickable {
 public:
  MapCameraControllerImpl(MapReferenceHolder& map, WaitingView& waiting, Clock& clock, Tweens& tweens, ViewSystem& view)
      : lens_(*map.camera),
        camera_(map.camera->Object()),
        point_(*camera_.Parent()),
        waiting_(waiting),
        clock_(clock),
        tweens_(tweens),
        view_(view) {}

  void Initialize() override {
    usualLens_ = lens_.fieldOfView;
    LateTick();
  }
  void LateTick() override {
    // On a long screen the islands at both sides are still seen whole.
    const float wider = wider_ * std::max(1.f, UsualAspect / view_.Aspect());
    lens_.fieldOfView = glm::degrees(2 * std::atan(std::tan(glm::radians(usualLens_ / 2)) * wider));
    view_.SetShadowCentre(point_.Position() + point_.Forward() * MapShadowsAhead);
  }

  void StartFollow(SceneObject& target) override {
    StopFollow();
    following_ = waiting_.StartRoutine(Follow(Ref<SceneObject>(target)));
  }
  void StopFollow() override { waiting_.StopRoutine(following_); }

  void FocusOnPosition(SceneObject& target, float zoom, float wider) override {
    startPosition_ = camera_.LocalPosition();
    startPoint_ = point_.Position();
    const float way = zoom * ZoomWay;
    Glide(startPosition_ + glm::vec3(0, -way, way), target.Position() - point_.Forward() * FocusAhead, wider);
  }
  void UnFocus() override { Glide(startPosition_, startPoint_, 1); }

 private:
  Routine Follow(Ref<SceneObject> target) {
    for (; target; co_await NextFrame()) {
      const glm::vec3 place = point_.Position(), way = target->Position() - place;
      const glm::vec3 goal = place + point_.Forward() * glm::dot(way, point_.Forward());
      point_.SetPosition(MoveTowards(place, goal, std::max(glm::length(way), FollowSpeed) * clock_.DeltaTime()));
    }
  }
  void Glide(glm::vec3 cameraGoal, glm::vec3 pointGoal, float widerGoal) {
    const glm::vec3 from = camera_.LocalPosition(), fromPoint = point_.Position();
    const float fromWider = wider_;
    pointGoal.y = fromPoint.y;
    tweens_.StopAllOf(point_);
    tweens_.Start(Tween(DescentSeconds, [=, this](float share) {
                    camera_.SetLocalPosition(glm::mix(from, cameraGoal, share));
                    point_.SetPosition(glm::mix(fromPoint, pointGoal, share));
                    wider_ = glm::mix(fromWider, widerGoal, share);
                  }).Of(point_));
  }

  Camera& lens_;
  SceneObject& camera_;
  SceneObject& point_;
  WaitingView& waiting_;
  Clock& clock_;
  Tweens& tweens_;
  ViewSystem& view_;
  RoutineId following_;
  glm::vec3 startPosition_{0}, startPoint_{0};
  float usualLens_ = 0;  // degrees
  float wider_ = 1;      // than usual, a factor
};

}  // namespace

void BindMapCameraController(Container& container) {
  container.Single<MapCameraControllerImpl>().As<MapCameraController>();
}
