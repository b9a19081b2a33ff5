#include "game/basics/ui/ScreenPresets.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/base/RuntimeUtils.h"
#include "game/basics/ui/PopupFrame.h"

void ScreenStateReader::Choose() {
  const std::vector<ScreenStatePreset*> presets = Object().GetAll<ScreenStatePreset>();
  if (presets.empty()) RuntimeUtils::LogAndCrash("There is no ScreenStatePreset on the object ");
  const auto fitting =
      std::find_if(presets.begin(), presets.end(), [this](auto* preset) { return preset->adsExist == isLoadAds; });
  chosen_ = fitting == presets.end() ? presets.front() : *fitting;
}

void ScreenStateReader::Show() {
  Choose();
  Apply(true);
}
void ScreenStateReader::Hide() {
  if (!chosen_) Choose();
  Apply(false);
}

void ScreenStateReader::Apply(bool active) {
  for (const ScreenPresetElement& element : chosen_->uiElements) {
    if (!element.element) continue;
    if (active && element.isActive) {
      BringIn(element);
    } else {
      element.element->SetActive(false);
    }
  }
}

void ScreenStateReader::BringIn(const ScreenPresetElement& element) {
  if (element.element->IsActive()) return;
  Rect* rect = element.element->Get<Rect>();
  if (element.editStartPosition && rect) rect->SetPosition(element.newStartPosition);
  if (!Object().IsActiveInScene()) return;
  Object().StartRoutine(SwitchOn(element.element, element.startTime));
  float time = 0;
  for (const ScreenMovement& movement : element.movement) {
    time += movement.time;
    if (rect) Object().StartRoutine(Move(*rect, movement.pos, time));
  }
}

Routine ScreenStateReader::SwitchOn(Ref<SceneObject> element, float delay) {
  co_await Seconds(delay);
  if (element) element->SetActive(true);
}

Routine ScreenStateReader::Move(Ref<Rect> rect, glm::vec2 goal, float delay) {
  co_await Seconds(delay);
  for (float speed = chosen_->movementMinSpeed; rect && glm::distance(rect->position, goal) > 1;) {
    rect->SetPosition(rect->position + (goal - rect->position) * speed);
    if (speed < chosen_->movementMaxSpeed) speed += chosen_->movementDeltaSpeed;
    co_await PhysicsStep();
  }
}

void ScreenPresetsChanger::SetActivePreset(SceneObject& activePreset, bool isShow, bool isCrash) {
  ScreenStateReader* reader = activePreset.Get<ScreenStateReader>();
  if (!reader) {
    if (!isCrash) return;
    RuntimeUtils::LogAndCrash(
        fmt::format("The object with the name {} does not contain a component ScreenStateReader", activePreset.Name()));
  }
  if (std::find(known_.begin(), known_.end(), reader) == known_.end()) known_.push_back(reader);
  active_ = reader;
  if (isShow) ShowActivePreset();
}

void ScreenPresetsChanger::ShowActivePreset() {
  if (!active_) RuntimeUtils::LogAndCrash("No active preset set");
  for (ScreenStateReader* reader : known_) {
    if (reader != active_) {
      reader->Object().SetActive(false);
      continue;
    }
    if (!PopupFrame::IsShown(reader->Object())) reader->Hide();  // its elements come in anew
    PopupFrame::Show(reader->Object());
    reader->isLoadAds = ads_.RewardIsLoaded("ad_rewarded_get_x5");
    reader->Show();
  }
}

void ScreenPresetsChanger::HideActivePreset() {
  for (ScreenStateReader* reader : known_) {
    if (!reader->Object().Get<PopupFrame>()) reader->Hide();
    PopupFrame::Hide(reader->Object());
  }
}
