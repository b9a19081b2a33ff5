#include <algorithm>
#include <cmath>

#include "game/basics/core/RoutineHosts.h"
#include "game/journey/map/MapParts.h"
#include "game/journey/map/MapScene.h"

namespace {

constexpr float End = 30;          // units to each side, along x as along z
constexpr float FastestPull = 60;  // canvas units at a time
constexpr float PullSpeed = 2;     // units a second for each canvas unit
constexpr float Slowing = 3;       // share of the speed that is lost in a second
constexpr float LeastRelease = 0.1f, LeastSpeed = 0.01f;
constexpr std::int64_t RestFrames = 6;  // since the last pull: a finger that lets go later has held the map

class MapScrollImpl final : public MapScroll, public Initializable {
 public:
  MapScrollImpl(MapControlPanelComponent& panel, MapReferenceHolder& map, WaitingView& waiting, Clock& clock)
      : panel_(panel), map_(map), waiting_(waiting), clock_(clock) {}

  void Initialize() override {
    subscriptions_.On(panel_.OnDragEvent, [this](const PointerEvent& event) { Drag(event.delta.y); });
    subscriptions_.On(panel_.OnPointerDownEvent, [this] { Press(); });
    subscriptions_.On(panel_.OnPointerUpEvent, [this] { Release(); });
  }

  bool Stop() const override { return stop_; }
  void AddPartAfter() override { Place(End); }
  void AddPartBefore() override { Place(-End); }
  void StopScroll() override {
    stop_ = true;
    waiting_.StopRoutine(rolling_);
  }
  void SetStartPosition(float deltaPosition) override { MoveTo(map_.parent->LocalPosition().x + deltaPosition); }

 private:
  void Drag(float way) {
    if (stop_) return;
    way = std::clamp(way, -FastestPull, FastestPull);
    pulls_.push_back({clock_.Frame(), way});
    ForgetOldPulls();
    Move(way);
  }
  void ForgetOldPulls() {
    std::erase_if(pulls_, [now = clock_.Frame()](const Pull& pull) { return pull.frame + RestFrames < now; });
  }
  /// How far the finger pulls in one frame, however often its device tells of it.
  float Speed() const {
    if (pulls_.empty()) return 0;
    float way = 0;
    for (const Pull& pull : pulls_) way += pull.way;
    const auto frames = static_cast<float>(pulls_.back().frame - pulls_.front().frame + 1);
    return std::clamp(way / frames, -FastestPull, FastestPull);
  }
  void Press() {
    if (stop_) return;
    isHeld_ = true;
    pulls_.clear();
    waiting_.StopRoutine(rolling_);
  }
  void Release() {
    if (stop_) return;
    isHeld_ = false;
    ForgetOldPulls();
    if (std::abs(Speed()) < LeastRelease) return;
    waiting_.StopRoutine(rolling_);
    rolling_ = waiting_.StartRoutine(Roll(Speed()));
  }
  Routine Roll(float speed) {
    while (!isHeld_ && std::abs(speed) > LeastSpeed) {
      speed -= speed * std::clamp(clock_.DeltaTime() * Slowing, 0.f, 1.f);
      Move(speed);
      co_await NextFrame();
    }
  }
  void Move(float pull) {
    MoveTo(map_.parent->LocalPosition().x + pull * std::clamp(PullSpeed * clock_.DeltaTime(), 0.f, 1.f));
  }
  void MoveTo(float place) {
    Place(std::clamp(place, -End, End));
    if (place > End) OnCreateBeforePart.Raise();
    if (place < -End) OnCreateAfterPart.Raise();
  }
  void Place(float place) { map_.parent->SetLocalPosition({place, 0, place}); }

  MapControlPanelComponent& panel_;
  MapReferenceHolder& map_;
  WaitingView& waiting_;
  Clock& clock_;
  bool stop_ = false, isHeld_ = false;
  struct Pull {
    std::int64_t frame;
    float way;  // canvas units
  };
  std::vector<Pull> pulls_;  // of the last frames
  RoutineId rolling_;
  Subscriptions subscriptions_;
};

class MapControlImpl final : public MapControl, public Initializable {
 public:
  MapControlImpl(MapControlPanelComponent& panel, MapReferenceHolder& map, UiSystem& ui, ViewSystem& view,
                 Lazy<MapPartController> parts)
      : panel_(panel), map_(map), ui_(ui), view_(view), parts_(parts) {}

  void Initialize() override {
    subscriptions_.On(panel_.OnPointerClickEvent, [this](const PointerEvent& event) {
      if (isControl_) Press(map_.camera->ScreenToRay(event.position / ui_.CanvasSize(), view_.Aspect()));
    });
  }
  void StopControl() override { isControl_ = false; }

 private:
  void Press(const Camera::Ray& ray) {
    MapLevelViewButton* hit = nullptr;
    for (const MapPartView* part : parts_->Parts()) {
      for (const MapLevelView* place : part->MapLevelViews()) {
        const glm::vec3 middle = place->button->ButtonTransform().Position();
        const glm::vec3 onGround = ray.origin + ray.direction * ((middle.y - ray.origin.y) / ray.direction.y);
        if (glm::distance(onGround, middle) <= place->button->radius) hit = place->button.Get();
      }
    }
    if (hit) hit->inLevelButton->ButtonClick();
  }

  MapControlPanelComponent& panel_;
  MapReferenceHolder& map_;
  UiSystem& ui_;
  ViewSystem& view_;
  Lazy<MapPartController> parts_;
  bool isControl_ = true;
  Subscriptions subscriptions_;
};

}  // namespace

void BindMapScroll(Container& container) {
  container.Single<MapScrollImpl>().As<MapScroll>();
}
void BindMapControl(Container& container) {
  container.Single<MapControlImpl>().As<MapControl>();
}
