#include <algorithm>

#include "engine/scene/ObjectTweens.h"
#include "game/journey/map/MapLevelView.h"

namespace {

// Units above the ground.
constexpr float PressedButton = -0.4f, SunkButton = -0.7f, ButtonTop = 0.8f;
constexpr float TextHidden = 0.01f, TextDown = 0.16f, TextPressed = 0.46f, TextUp = 0.88f;
constexpr float PressSeconds = 0.25f, MotionSeconds = 0.5f;
constexpr float Ramp = 1.6f;  // the vehicle begins to climb so far from a button's edge

}  // namespace

void MapLevelViewButton::OnWake() {
  subscriptions_.On(inLevelButton->OnButtonClick, [this] { Press(); });
}

float MapLevelViewButton::HeightAt(float distance) const {
  if (!button->IsActive()) return 0;
  const float top = std::max(0.f, button->LocalPosition().y + ButtonTop * button->LocalScale().y);
  return top * std::clamp((radius + Ramp - distance) / Ramp, 0.f, 1.f);
}

void MapLevelViewButton::ShowNumber(int number) {
  levelNumberText->SetText(std::to_string(number));
  icon->SetActive(false);
}
void MapLevelViewButton::ShowIcon() {
  levelNumberText->SetText("");
  icon->SetActive(true);
}

void MapLevelViewButton::Paint(MapLevelState state) {
  const bool isNew = state == MapLevelState::NewLevel;
  plate->SetModel(state == MapLevelState::NotPassed ? lockedPlate : openPlate);
  button->Get<MeshRenderer>()->SetModel(isNew ? newButton : passedButton);
  levelNumberText->style.name = state == MapLevelState::NotPassed ? "mapLocked" : isNew ? "mapNew" : "mapPassed";
}

void MapLevelViewButton::SetTextHeight(float height) {
  for (SceneObject* object : {&levelNumberText->Object(), icon.Get()}) {
    object->SetLocalPosition({0, height, 0});
  }
}

void MapLevelViewButton::SetState(MapLevelState state) {
  tweens_.Stop(motion_);
  Paint(state);
  const bool isUp = state == MapLevelState::NewLevel || state == MapLevelState::Passed;
  button->SetActive(isUp);
  gradient->SetActive(state == MapLevelState::NewLevel);
  SetInteractable(isUp);
  SetTextHeight(isUp ? TextUp : state == MapLevelState::Active ? TextHidden : TextDown);
}

void MapLevelViewButton::TransitionState(MapLevelState state) {
  const bool isNew = state == MapLevelState::NewLevel;
  if (isNew || state == MapLevelState::Active) {
    Paint(state);
    SetInteractable(true);
    button->SetActive(true);
    button->SetLocalPosition(glm::vec3(0));
    gradient->SetActive(isNew);
    Tween rising =
        Tween::Sequence().Append(Grow(*button, isNew ? Easing::OutQuad : Easing::OutBounce)).Join(LowerText(TextUp));
    if (isNew) rising = std::move(rising).Join(Grow(*gradient, Easing::OutQuad));
    return Run(std::move(rising));
  }
  SetInteractable(false);
  Run(Tween::Sequence()
          .Append(Lower(SunkButton, MotionSeconds))
          .Join(ScaleTo(*gradient, {2, 0, 2}, MotionSeconds))
          .Join(LowerText(TextHidden))
          .OnComplete([this] {
            button->SetActive(false);
            gradient->SetActive(false);
          }));
}

void MapLevelViewButton::Press() {
  Run(Tween::Sequence().Append(Lower(PressedButton, PressSeconds)).Join(LowerText(TextPressed)));
  OnButtonPressed.Raise();
}

Tween MapLevelViewButton::Grow(SceneObject& object, Easing easing) {
  object.SetLocalScale(glm::vec3(0));
  return ScaleTo(object, glm::vec3(1), MotionSeconds).Ease(easing);
}
Tween MapLevelViewButton::Lower(float to, float seconds) {
  auto from = std::make_shared<float>();
  return Tween(
      seconds,
      [this, to, from](float share) {
        button->SetLocalPosition({0, glm::mix(*from, to, share), 0});
      },
      [this, from] { *from = button->LocalPosition().y; });
}
Tween MapLevelViewButton::LowerText(float to) {
  auto from = std::make_shared<float>();
  return Tween(
      MotionSeconds, [this, to, from](float share) { SetTextHeight(glm::mix(*from, to, share)); },
      [this, from] { *from = levelNumberText->Object().LocalPosition().y; });
}
void MapLevelViewButton::Run(Tween motion) {
  tweens_.Stop(motion_);
  motion_ = tweens_.Start(std::move(motion).Of(*this));
}
