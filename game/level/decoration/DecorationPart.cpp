#include "game/level/decoration/DecorationPart.h"

#include <fmt/format.h>

#include "engine/scene/Flights.h"
#include "engine/scene/ObjectTweens.h"
#include "game/basics/core/CallbacksComponent.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/basics/sounds/HapticService.h"
#include "game/level/camera/CameraFollow.h"
#include "game/level/decoration/BoxPile.h"
#include "game/level/decoration/DecorationEffects.h"
#include "game/level/decoration/DecorationRecord.h"
#include "game/level/ground/Car.h"
#include "game/level/island/IslandTriggers.h"

namespace {

constexpr float BoxArc = 10, BoxSeconds = 0.25f;  // each box lands so much later than the one before
constexpr float FrameSeconds = 0.5f;
constexpr float PopUpSeconds = 0.15f;  // of an object; as long back again when it swells past its size
constexpr float SwellSeconds = 0.2f;   // of all objects together, once they stand
constexpr float VehicleReach = 2.2f;   // from its middle to its ends

/// Parts may open one after the other within a moment: the camera stays with the latest for all its time.
class LookAtPart final {
 public:
  explicit LookAtPart(CameraFollow& camera) : camera_(camera) {}
  LookAtPart(const LookAtPart&) = delete;
  int Begin(glm::vec3 middle, float zoom) {
    camera_.FocusOnPosition(middle, zoom, glm::vec3(0), false);
    return ++latest_;
  }
  void End(int look) {
    if (look == latest_) camera_.UnFocus();
  }

 private:
  CameraFollow& camera_;
  int latest_ = 0;
};

class DecorationScenePartControllerImpl final : public DecorationScenePartController {
 public:
  DecorationScenePartControllerImpl(DecorationPart& parts, bool isFirst, BoxPile& boxes, DecorationVFX& effects,
                                    DecorationAudioHandler& audio, HapticService& haptics, LookAtPart& camera,
                                    CarProxy& car, WaitingView& waiting, Tweens& tweens, Clock& clock,
                                    PelloramAnalytics& analytics)
      : parts_(parts),
        isFirst_(isFirst),
        boxes_(boxes),
        effects_(effects),
        audio_(audio),
        haptics_(haptics),
        camera_(camera),
        car_(car),
        waiting_(waiting),
        tweens_(tweens),
        clock_(clock),
        analytics_(analytics) {
    parts_.area->SetEnabled(false);
    parts_.objects->SetActive(false);
    parts_.frame->SetActive(false);
    if (isFirst_) parts_.counter->SetLocalPosition(parts_.counterOfFirst);
    subscriptions_.On(parts_.Object().Get<CallbacksComponent>()->OnStayTriggerEvent, [this](Collider& other) {
      if (waits_ && IsCharacter(other)) TakeBoxes();
    });
  }

  void ShowFrame() override {
    SceneObject& frame = *parts_.frame;
    const glm::vec3 whole = frame.LocalScale();
    frame.SetActive(true);
    frame.SetLocalScale(glm::vec3(0.001f));
    tweens_.Start(ScaleTo(frame, whole, FrameSeconds).Ease(Easing::InOutCirc));
    parts_.count->SetText(fmt::format("0/{}", BoxesOfPart));
    waits_ = true;
    waiting_.StartRoutine(BecomeSolid());
  }
  void ShowObject() override {
    parts_.frame->SetActive(false);
    parts_.objects->SetActive(true);
    if (!isFirst_) waiting_.StartRoutine(BecomeSolid());
  }
  bool WaitsForBoxes() const override { return waits_; }
  const DecorationPart& Parts() const override { return parts_; }

 private:
  /// A vehicle that stands there is not locked in.
  Routine BecomeSolid() {
    co_await Until([this] { return !IsVehicleInside(); });
    if (!isFirst_ || !isOpen_) parts_.area->SetEnabled(true);
  }
  bool IsVehicleInside() const {
    const glm::vec3 away = glm::abs(car_.Transform().Position() - parts_.Object().Position());
    return away.x < parts_.area->size.x / 2 + VehicleReach && away.z < parts_.area->size.z / 2 + VehicleReach;
  }

  void TakeBoxes() {
    const std::vector<SceneObject*> boxes = boxes_.GetBoxes(BoxesOfPart);
    if (boxes.empty()) return;
    waits_ = false;
    audio_.FlyBox();
    for (std::size_t i = 0; i < boxes.size(); ++i) {
      boxes[i]->SetParent(parts_.frame.Get());
      Flight flight{*boxes[i], static_cast<float>(i + 1) * BoxSeconds, glm::vec3(0), parts_.frame};
      flight.arc = BoxArc;
      flight.smooth = false;
      flight.onLanding = [this](SceneObject& box) { Land(box); };
      flights_.Start(std::move(flight));
    }
    waiting_.StartRoutine(Open());
    OnCubesCollectedEvent.Raise();
  }

  void Land(SceneObject& box) {
    box.SetActive(false);
    audio_.PlayBoxDestroyClip();
    parts_.count->SetText(fmt::format("{}/{}", ++landed_, BoxesOfPart));
    haptics_.Click();
    tweens_.Finish(bounce_);
    bounce_ = tweens_.Start(PunchScale(*parts_.counter, glm::vec3(0.2f), 0.2f, 1, 1));
    effects_.PlayBoxDestroyerParticles(parts_.counter->Position());
  }

  Routine Open() {
    while (flights_.Count() > 0) {
      co_await NextFrame();
      flights_.Advance(clock_.DeltaTime());
    }
    OnSaveFinishedEvent.Raise();
    isOpen_ = true;
    const glm::vec3 middle = parts_.frame->Position();
    parts_.frame->SetActive(false);
    parts_.objects->SetActive(true);
    if (isFirst_) {
      parts_.area->SetEnabled(false);
      PopUp(0.5f, glm::vec3(1, 0, 1), false);
      co_await Seconds(0.5);
      Celebrate(middle);
    } else {
      const int look = camera_.Begin(middle, std::clamp(parts_.area->size.x * 0.125f, 0.5f, 3.f));
      PopUp(1, glm::vec3(0), true);
      co_await Seconds(1);
      Celebrate(middle);
      Swell();
      co_await Seconds(1);
      camera_.End(look);
    }
    OnFinishedEvent.Raise();
    analytics_.Log(GameEvents::DecorationPartFinished);
  }

  void Celebrate(glm::vec3 middle) {
    haptics_.Click();
    audio_.PlayPartFinal();
    effects_.PlayFinalPartParticles(middle, {parts_.area->size.x, parts_.area->size.z});
  }

  /// One object after another, the last one begins after so many seconds. `from`: share of its size.
  void PopUp(float seconds, glm::vec3 from, bool swells) {
    const auto count = static_cast<float>(parts_.objects->ChildCount());
    float number = 0;
    for (SceneObject& object : parts_.objects->Children()) {
      const glm::vec3 whole = object.LocalScale();
      const float share = number++ / count;
      object.SetLocalScale(glm::max(whole * from, 0.001f));
      Tween pop = Tween::Sequence()
                      .Append(Tween::Wait(share * seconds))
                      .Append(ScaleTo(object, swells ? whole * 1.1f : whole, PopUpSeconds).OnComplete([this, share] {
                        audio_.PlayObjectScale(0.7f + 0.6f * share);
                      }));
      if (swells) pop = std::move(pop).Append(ScaleTo(object, whole, PopUpSeconds).Ease(Easing::OutBounce));
      tweens_.Start(std::move(pop).Of(object));
    }
  }

  /// All objects at once, each on its own spot: those far from the middle would slide over the lawn and back.
  void Swell() {
    std::vector<glm::vec3> spots;
    for (const SceneObject& object : parts_.objects->Children()) spots.push_back(object.LocalPosition());
    const auto stay = [&objects = *parts_.objects, spots = std::move(spots)](float) {
      std::size_t number = 0;
      for (SceneObject& object : objects.Children()) object.SetLocalPosition(spots[number++] / objects.LocalScale());
    };
    tweens_.Start(Tween::Sequence()
                      .Append(PunchScale(*parts_.objects, glm::vec3(0.2f), SwellSeconds, 1, 0))
                      .Join(Tween(SwellSeconds, stay))
                      .Of(*parts_.objects));
  }

  DecorationPart& parts_;
  const bool isFirst_;
  BoxPile& boxes_;
  DecorationVFX& effects_;
  DecorationAudioHandler& audio_;
  HapticService& haptics_;
  LookAtPart& camera_;
  CarProxy& car_;
  WaitingView& waiting_;
  Tweens& tweens_;
  Clock& clock_;
  PelloramAnalytics& analytics_;
  bool waits_ = false;   // its frame is there, and the boxes are not
  bool isOpen_ = false;  // all boxes have landed
  int landed_ = 0;       // boxes
  Flights flights_;
  TweenId bounce_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindDecorationScenePartController(Container& container) {
  container.Single<LookAtPart>();
  container.Makes<DecorationScenePartControllerImpl, DecorationScenePartController, DecorationPart&, bool>();
}
