#pragma once
#include "engine/base/Action.h"
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// A button that stands on the display for some seconds. There is room for one at a time: Show asks for it.
class GameScreenTimeButton {
 public:
  virtual ~GameScreenTimeButton() = default;
  Event<GameScreenTimeButton&, Action> OnTryShow;  // with what really shows it
  Event<GameScreenTimeButton&> OnHidden;
  virtual bool IsShown() const = 0;
  virtual void Show() = 0;
};

/// Lets one of them show at a time; the others wait for their turn.
class GameScreenTimeButtonController {
 public:
  virtual ~GameScreenTimeButtonController() = default;
};
void BindGameScreenTimeButtonController(Container& container);
