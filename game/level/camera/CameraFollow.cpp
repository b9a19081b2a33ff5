#include "game/level/camera/CameraFollow.h"

#include "engine/base/EnumNames.h"
#include "engine/base/RuntimeUtils.h"
#include "engine/base/Tween.h"
#include "engine/view/Camera.h"
#include "game/basics/core/GameProperties.h"
#include "game/basics/core/PluginProperties.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/basics/services/RemoteConfig.h"
#include "game/basics/sounds/HapticService.h"
#include "game/level/ground/Car.h"

namespace {

constexpr float BaseEndsAt = 10;      // z
constexpr float ShadowsAhead = 10;    // of the vehicle: the camera looks up the field
constexpr float EaseSeconds = 1.2f;   // from one view to another
constexpr float TopOfLoad = 19;       // degrees above the middle of the picture: the display begins there
constexpr float FarthestBack = 2.2f;  // times the usual distance, for the tallest loads
constexpr glm::vec3 IslandOffset(0, 37, -40);
constexpr glm::vec3 UpgradeOffset(0, 20.5f, -35);
constexpr glm::vec3 BeforeWorkshop(7.79f, 21.6f, -35.49f);
constexpr float LookSeconds = 0.5f;

glm::vec3 OffsetOf(CameraViewType type) {
  switch (type) {
    case CameraViewType::Close:
      return {0, 13, -25};
    case CameraViewType::Classic:
      return {0, 25, -30};
    case CameraViewType::Medium:
      return {0, 40, -40};
    case CameraViewType::Overview:
      return {0, 55, -50};
  }
  RuntimeUtils::LogAndCrash("There is no such camera view");
}

CameraViewType After(CameraViewType type) {
  switch (type) {
    case CameraViewType::Classic:
      return CameraViewType::Medium;
    case CameraViewType::Medium:
      return CameraViewType::Overview;
    case CameraViewType::Overview:
      return CameraViewType::Close;
    case CameraViewType::Close:
      return CameraViewType::Classic;
  }
  RuntimeUtils::LogAndCrash("There is no such camera view");
}

class CameraFollowImpl final : public CameraFollow, public Initializable, public LateTickable {
 public:
  CameraFollowImpl(Clock& clock, Camera& camera, Car& car, GameProperties& properties, RemoteConfig& config,
                   PelloramAnalytics& analytics, ViewSystem& view, PelloramPluginProperties& switches, Tweens& tweens,
                   Lazy<HapticService> haptics)
      : clock_(clock),
        camera_(camera),
        car_(car),
        properties_(properties),
        config_(config),
        analytics_(analytics),
        view_(view),
        switches_(switches),
        tweens_(tweens),
        haptics_(haptics) {}

  void Initialize() override {
    camera_.farPlane = 700;
    if (!properties_.CameraView.IsSet()) properties_.CameraView.Set(config_.CameraViewType());
    // Stored values are numbers from outside: one that no view has is the usual one.
    type_ = EnumName(properties_.CameraView()).empty() ? ::CameraViewType::Classic : properties_.CameraView();
    angles_ = {MinAngleX(), 0, 0};
    position_ = car_.spawnPoint->Position() * glm::vec3(1, 0, 1) + IslandOffset;
    Place();
  }

  ::CameraViewType CameraViewType() const override { return type_; }
  bool PlayerIsUpgrading() const override { return isUpgrading_; }
  void SetPlayerIsUpgrading(bool value) override { isUpgrading_ = value; }
  bool MapTransition() const override { return mapTransition_; }
  void SetMapTransition(bool value) override { mapTransition_ = value; }
  bool IsFollow() const override { return isFollow_; }
  void SetIsFollow(bool value) override { isFollow_ = value; }
  bool PlayerIsBase() const override { return isBase_; }

  void SetScale(float scale) override {
    zoom_.reset();
    if (switches_.ZoomPluginEnable() && scale > 0) {
      zoom_ = Zoom{switches_.ZoomMaxHeight(), scale, switches_.ZoomMaxAngle(),
                   std::pow(scale, switches_.ZoomHeightRate()), std::pow(scale, switches_.ZoomRotateRate())};
    }
  }
  void CycleCameraForward() override {
    const ::CameraViewType before = type_;
    type_ = After(before);
    if (type_ == ::CameraViewType::Classic) haptics_->DefaultedToClassicCameraMode();
    properties_.CameraView.Set(type_);
    analytics_.SetUserProperty("Camera Type", EnumName(type_));
    analytics_.Log(GameEvents::CameraTypeChanged, before, type_);
  }
  void SetTempCameraType(::CameraViewType type) override { type_ = type; }

  void FocusOnPosition(glm::vec3 position, float zoom, glm::vec3 offset, bool slow) override {
    focus_ = Focus{position, zoom, offset, slow};
  }
  void UnFocus() override { focus_.reset(); }

  void LookCameraPosition() override {
    const auto move = [this, from = position_](float share) {
      position_ = glm::mix(from, BeforeWorkshop, share);
      Place();
    };
    tweens_.Start(Tween(LookSeconds, move).Ease(Easing::OutCubic).Of(camera_.Object()));
  }

  void LateTick() override {
    if (!isFollow_) return;
    const glm::vec3 followed = car_.spawnPoint->Position();
    const float seconds = clock_.DeltaTime();
    isBase_ = followed.z <= BaseEndsAt;
    Loosen(seconds);

    const View view = CurrentView();
    const glm::vec3 centre = view.focus.value_or(followed) * glm::vec3(1, 0, 1);
    const glm::vec4 goal = Ease(view, glm::vec4(centre + view.offset * DrawBack(view), view.pitch), seconds);
    const float smooth = focus_ && focus_->slow ? 2 : smooth_;
    const float share = std::clamp(smooth * seconds, 0.f, 1.f);
    angles_ += (glm::vec3(goal.w, 0, 0) - angles_) * share;
    position_ += (glm::vec3(goal) - position_) * share;
    Place();
    view_.SetShadowCentre(followed + glm::vec3(0, 0, ShadowsAhead));
  }

 private:
  struct Focus {
    glm::vec3 position;
    float zoom;
    glm::vec3 offset;
    bool slow;
  };

  /// Right after the vehicle has left the island the camera follows loosely and tightens over two seconds.
  void Loosen(float seconds) {
    if (isBase_) {
      smooth_ = 3;
      if (std::exchange(isPlaying_, false)) OnPlayerIsBase.Raise();
    } else if (!std::exchange(isPlaying_, true)) {
      smooth_ = 3;
      OnPlayerIsPlaying.Raise();
    } else if (smooth_ < 5) {
      smooth_ += seconds;
    }
  }

  /// From where the camera looks, and at what.
  struct View {
    glm::vec3 offset;
    float pitch;
    std::optional<glm::vec3> focus;  // else the vehicle
    bool operator==(const View&) const = default;
  };
  View CurrentView() const {
    if (!focus_ && zoom_ && !isBase_ && !mapTransition_) return Zoomed(*zoom_);
    if (!focus_) return {CurrentOffset(), MinAngleX(), std::nullopt};
    return {OffsetOf(::CameraViewType::Classic) * focus_->zoom + focus_->offset, MinAngleX(), focus_->position};
  }
  struct Zoom {
    float maxHeight, height;         // units; share of the way up to there
    float maxAngle, forward, pitch;  // degrees; shares of the ways over the vehicle and down to that angle
  };
  View Zoomed(const Zoom& zoom) const {
    const glm::vec3 usual = CurrentOffset();
    return {{usual.x, glm::mix(usual.y, zoom.maxHeight, zoom.height), usual.z * (1 - zoom.forward)},
            glm::mix(MinAngleX(), zoom.maxAngle, zoom.pitch),
            std::nullopt};
  }
  /// Where the camera strives to: after a change of the view the goal glides over, else the picture would jump.
  glm::vec4 Ease(const View& view, glm::vec4 goal, float seconds) {
    if (seen_ && *seen_ != view) {
      rest_ = goal_ - goal;
      sinceChange_ = 0;
    }
    seen_ = view;
    sinceChange_ += seconds;
    const float way = std::min(sinceChange_ / EaseSeconds, 1.f);
    goal_ = goal + rest_ * (1 - way * way * (3 - 2 * way));
    return goal_;
  }
  /// A load that would stand behind the display is seen from farther away.
  float DrawBack(const View& view) const {
    const SceneObject* top = car_.trunk->LastChild();
    if (!top || focus_ || isUpgrading_ || mapTransition_) return 1;
    const float seen = view.offset.y - view.offset.z * std::tan(glm::radians(TopOfLoad - view.pitch));
    return std::clamp(top->LocalPosition().y / seen, 1.f, FarthestBack);
  }
  glm::vec3 CurrentOffset() const {
    if (mapTransition_) return OffsetOf(::CameraViewType::Overview);
    if (isBase_) return isUpgrading_ ? UpgradeOffset : IslandOffset;
    return OffsetOf(type_);
  }
  float MinAngleX() const { return type_ == ::CameraViewType::Close && !isBase_ ? 25.f : 40.f; }
  void Place() {
    camera_.Object().SetPosition(position_);
    camera_.Object().SetRotation(FromEuler(angles_));
  }

  Clock& clock_;
  Camera& camera_;
  Car& car_;
  GameProperties& properties_;
  RemoteConfig& config_;
  PelloramAnalytics& analytics_;
  ViewSystem& view_;
  PelloramPluginProperties& switches_;
  Tweens& tweens_;
  Lazy<HapticService> haptics_;
  ::CameraViewType type_ = ::CameraViewType::Classic;
  bool isUpgrading_ = false;
  bool mapTransition_ = false;
  bool isFollow_ = true;
  bool isBase_ = true;
  bool isPlaying_ = false;
  float smooth_ = 3;  // share of the way to the goal, a second
  std::optional<Focus> focus_;
  std::optional<Zoom> zoom_;
  std::optional<View> seen_;
  glm::vec4 goal_{0}, rest_{0};        // position and pitch; what is left of the way from the view before
  float sinceChange_ = 0;              // seconds
  glm::vec3 angles_{0}, position_{0};  // the camera's own: eased as plain numbers
};

}  // namespace

void BindCameraFollow(Container& container) {
  container.Single<CameraFollowImpl>().As<CameraFollow>();
}
