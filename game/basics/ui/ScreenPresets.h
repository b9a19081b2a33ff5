#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Routine.h"
#include "engine/content/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Rect.h"
#include "game/basics/services/ScreenAds.h"

/// One stop on an element's way.
struct ScreenMovement {
  float time = 0;    // seconds after the one before
  glm::vec2 pos{0};  // its place in the parent, units
  FIELDS(time, pos)
};

/// One element of a preset, and how it comes in.
struct ScreenPresetElement {
  Ref<SceneObject> element;
  bool isActive = true;
  bool editStartPosition = false;
  glm::vec2 newStartPosition{0};
  float startTime = 0;  // seconds until it is switched on
  std::vector<ScreenMovement> movement;
  FIELDS(element, isActive, editStartPosition, newStartPosition, startTime, movement)
};

/// Which elements a screen shows. An object may carry one for a loaded rewarded ad and one for none.
class ScreenStatePreset final : public Component {
 public:
  bool adsExist = true;
  float movementMaxSpeed = 0.1f;  // share of the way that is left, each physics step
  float movementMinSpeed = 0.01f;
  float movementDeltaSpeed = 0.01f;
  std::vector<ScreenPresetElement> uiElements;
  FIELDS(adsExist, movementMaxSpeed, movementMinSpeed, movementDeltaSpeed, uiElements)
  RULES(movementMinSpeed > 0, movementMaxSpeed <= 1)
};

/// Shows and hides the elements of the presets on its object.
class ScreenStateReader final : public Component {
 public:
  bool isLoadAds = false;
  void Show();
  void Hide();

 private:
  void Choose();
  void Apply(bool active);
  void BringIn(const ScreenPresetElement& element);
  Routine SwitchOn(Ref<SceneObject> element, float delay);
  Routine Move(Ref<Rect> rect, glm::vec2 goal, float delay);
  ScreenStatePreset* chosen_ = nullptr;
};

/// Knows a screen's presets and shows one of them.
class ScreenPresetsChanger {
 public:
  explicit ScreenPresetsChanger(ScreenAds* ads = nullptr) : ads_(ads ? *ads : sample_) {}
  ScreenPresetsChanger(const ScreenPresetsChanger&) = delete;

  SceneObject* ActivePresetGo() const { return active_ ? &active_->Object() : nullptr; }
  /// An object without a reader ends the program, or changes nothing when `isCrash` is false.
  void SetActivePreset(SceneObject& activePreset, bool isShow, bool isCrash);
  void ShowActivePreset();
  void HideActivePreset();

 private:
  SampleScreenAds sample_;
  ScreenAds& ads_;
  ScreenStateReader* active_ = nullptr;
  std::vector<ScreenStateReader*> known_;
};

/// A screen that consists of presets. One that waits for its turn also implements Screen.
class BaseScreenImpl {
 public:
  explicit BaseScreenImpl(SceneObject& defaultScreenPreset, ScreenAds* ads = nullptr) : presets_(ads) {
    presets_.SetActivePreset(defaultScreenPreset, false, true);
  }
  virtual ~BaseScreenImpl() = default;
  BaseScreenImpl(const BaseScreenImpl&) = delete;

  ScreenPresetsChanger& PresetsChanger() { return presets_; }
  virtual void Show() { presets_.ShowActivePreset(); }
  virtual void Hide() { presets_.HideActivePreset(); }

 private:
  ScreenPresetsChanger presets_;
};
