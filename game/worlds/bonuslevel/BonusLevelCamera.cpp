#include "game/worlds/bonuslevel/BonusLevelCamera.h"

#include "engine/view/Camera.h"
#include "game/worlds/bonuslevel/BonusLevel.h"

namespace {

constexpr float ClosestAfter = 5;  // seconds
constexpr float UsualAspect = 9.f / 16;

class BonusLevelCameraFollowImpl final : public BonusLevelCameraFollow,
                                         public Initializable,
                                         public Tickable,
                                         public LateTickable {
 public:
  BonusLevelCameraFollowImpl(Clock& clock, Camera& camera, ViewSystem& view, BonusWorld& world,
                             BonusLevelReferenceHolder& parts)
      : clock_(clock), camera_(camera), view_(view), world_(world), parts_(parts), offset_(world.cameraOffset) {}

  void Initialize() override {
    camera_.farPlane = world_.farPlane;
    // A slender screen shows the same width from further away.
    SceneObject& object = camera_.Object();
    const float further = std::max(UsualAspect / view_.Aspect(), 1.f) - 1;
    const glm::vec3 ahead = object.Forward();
    object.SetPosition(object.Position() + ahead * (object.Position().y / ahead.y * further));
    start_ = place_ = {object.Position(), ToEuler(object.Rotation()).x};
  }
  void MoveToStartPosition() override { motion_ = Motion::Coming; }
  void StartFollow() override {
    motion_ = Motion::Following;
    time_ = 0;
  }
  void BackOff(float distance) override { offset_ -= camera_.Object().Rotation() * glm::vec3(0, 0, distance); }

  void Tick() override {
    if (motion_ != Motion::Coming) return;
    time_ += clock_.DeltaTime() / world_.approachSeconds;
    const float way = std::min(time_, 1.f);
    Stand(start_, Goal(), world_.approachEases ? way * way * (3 - 2 * way) : way);
  }
  void LateTick() override {
    view_.SetShadowCentre(parts_.followed->Position());
    if (motion_ != Motion::Following) return;
    const float seconds = clock_.DeltaTime();
    if (time_ < ClosestAfter) time_ += seconds;
    Stand(place_, Goal(), std::clamp(time_ * seconds, 0.f, 1.f));
  }

 private:
  struct View {
    glm::vec3 position{0};
    float pitch = 0;  // degrees
  };
  View Goal() const { return {parts_.followed->Position() * glm::vec3(1, 0, 1) + offset_, world_.cameraPitch}; }
  void Stand(const View& from, const View& to, float share) {
    place_ = {glm::mix(from.position, to.position, share), glm::mix(from.pitch, to.pitch, share)};
    camera_.Object().SetPosition(place_.position);
    camera_.Object().SetRotation(FromEuler({place_.pitch, 0, 0}));
  }

  Clock& clock_;
  Camera& camera_;
  ViewSystem& view_;
  BonusWorld& world_;
  BonusLevelReferenceHolder& parts_;
  glm::vec3 offset_;
  enum class Motion { Standing, Coming, Following } motion_ = Motion::Standing;
  float time_ = 0;  // of the way near, as a share; then seconds of following
  View start_, place_;
};

}  // namespace

void BindBonusLevelCameraFollow(Container& container) {
  container.Single<BonusLevelCameraFollowImpl>().As<BonusLevelCameraFollow>();
}
