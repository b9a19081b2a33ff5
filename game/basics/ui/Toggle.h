#pragma once
#include <optional>

#include "engine/base/Routine.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"

/// A switch: its handle slides from side to side.
class ToggleComponent final : public Component {
 public:
  Ref<Rect> handle;
  Ref<Panel> togglePanel;
  PanelStyle turnOnStyle{"switchOn"}, turnOffStyle{"switchOff"};
  Ref<SceneObject> onSign, offSign;  // on the handle
  FIELDS(handle, togglePanel, turnOnStyle, turnOffStyle, onSign, offSign)

  Event<bool> ChangedToggle;        // the player has pressed it: with the state that it goes to
  Event<> ThenTurnOn, ThenTurnOff;  // it shows another state, whoever has set it
  bool ActiveState() const { return state_; }
  void SetActiveState(bool state);

  void OnWake() override;
  void OnDisable() override { SetActiveState(goal_); }

 private:
  Routine Slide();
  void Show(bool on);
  float Reach() const;
  bool state_ = false;
  bool goal_ = false;  // where it slides to
  std::optional<bool> shown_;
  Subscriptions subscriptions_;
};
