#pragma once
#include "engine/compose/Container.h"
#include "game/basics/ui/Screen.h"
#include "game/basics/ui/Toggle.h"

class CustomSettingsScreenReferenceHolder final : public Component {
 public:
  Ref<ToggleComponent> toggleSound, toggleHaptic;
  Ref<Button> buttonGDPR;
  Ref<Label> versionNumberText;
  FIELDS(toggleSound, toggleHaptic, buttonGDPR, versionNumberText)
};

/// At the top of the display of every scene that is played.
class SettingsButton final : public Component {
 public:
  Ref<Button> button;
  FIELDS(button)
};

/// Sound and haptics, the privacy policy, the version. It opens at once, whatever else is open.
class SettingsScreenEventsController : public Screen {
 public:
  virtual void Show() = 0;
};
void BindSettingsScreenEventsController(Container& container);
