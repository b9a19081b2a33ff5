#include "game/basics/ui/Toggle.h"

#include "engine/scene/SceneObject.h"

namespace {
constexpr float Speed = 0.3f;  // share of the way that is left, each frame
}

float ToggleComponent::Reach() const {
  return (Object().Get<Rect>()->WholeSize().x - handle->WholeSize().x) / 2;
}

void ToggleComponent::OnWake() {
  subscriptions_.On(Object().Get<Button>()->OnClick, [this] {
    if (goal_ == state_) {
      goal_ = !state_;
      Object().StartRoutine(Slide());
    }
    ChangedToggle.Raise(goal_);
  });
  SetActiveState(state_);
}

void ToggleComponent::SetActiveState(bool state) {
  state_ = goal_ = state;
  Show(state);
  handle->SetPosition({state ? Reach() : -Reach(), handle->position.y});
}

void ToggleComponent::Show(bool on) {
  togglePanel->SetStyle((on ? turnOnStyle : turnOffStyle).name);
  onSign->SetActive(on);
  offSign->SetActive(!on);
  if (std::exchange(shown_, on) != on) (on ? ThenTurnOn : ThenTurnOff).Raise();
}

Routine ToggleComponent::Slide() {
  Show(goal_);
  const float goal = goal_ ? Reach() : -Reach();
  while (std::abs(handle->position.x - goal) > 1) {
    handle->SetPosition({glm::mix(handle->position.x, goal, Speed), handle->position.y});
    co_await NextFrame();
  }
  SetActiveState(goal_);
}
