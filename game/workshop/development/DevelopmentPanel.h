#pragma once
#include <vector>

#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"
#include "game/basics/core/PluginProperties.h"

class DevelopmentPanelReferenceHolder final : public Component {
 public:
  Ref<SceneObject> overlay;  // the panel itself; what stands beside it lies over the game
  Ref<Label> status;
  Ref<Button> backButton, restartButton;
  FIELDS(overlay, status, backButton, restartButton)
};

// Each subject has a component of its own on its first row.
class DevelopmentLevelsReferenceHolder final : public Component {
 public:
  Ref<Label> levelText;
  std::vector<Ref<Button>> levelButtons;
  Ref<Button> unlockButton, clearButton;
  FIELDS(levelText, levelButtons, unlockButton, clearButton)
  RULES(levelButtons.size() == 6)
};

class DevelopmentGiftsReferenceHolder final : public Component {
 public:
  std::vector<Ref<Button>> moneyButtons, gemButtons;
  Ref<Button> engineButton, upgradesButton;
  FIELDS(moneyButtons, gemButtons, engineButton, upgradesButton)
  RULES(moneyButtons.size() == 5, gemButtons.size() == 5)
};

class DevelopmentSwitchesReferenceHolder final : public Component {
 public:
  Ref<SceneObject> adsSwitch, ratesSwitch;
  Ref<SceneObject> displaySwitch, transparentSwitch;  // their rows are held back: switch the objects on to use them
  Ref<SceneObject> rates, transparentButton;          // over the game
  FIELDS(adsSwitch, ratesSwitch, displaySwitch, transparentSwitch, rates, transparentButton)
};

class DevelopmentMissionsReferenceHolder final : public Component {
 public:
  Ref<Button> removeButton;
  FIELDS(removeButton)
};

class ZoomReferenceHolder final : public Component {
 public:
  Ref<Rect> zoomRow;
  Ref<SceneObject> zoomSwitch;
  std::vector<Ref<Slider>> sliders;  // greatest height and angle, and how soon each is reached
  Ref<Slider> viewScaler;            // over the game
  Ref<SceneObject> background;       // of that one, while it is held
  FIELDS(zoomRow, zoomSwitch, sliders, viewScaler, background)
  RULES(sliders.size() == 4)
};

/// Rows that the panel holds back: switch their objects on to tune cubes.
class CubePluginsReferenceHolder final : public Component {
 public:
  Ref<SceneObject> colourRow, powerRow;
  FIELDS(colourRow, powerRow)
};

/// Ctrl+D or a shake shows and hides what developers need. All of it is bound in development builds alone: what a
/// player gets neither loads nor reads it. Needs the panel's parts.
void BindDevelopmentPanel(Container& container);

/// The way to any level, and to none at all: clears everything that was saved.
void BindDevelopmentLevels(Container& container);
/// What makes a player rich and strong.
void BindDevelopmentGifts(Container& container);
/// Takes back all that is known of the daily missions.
void BindDevelopmentMissions(Container& container);
/// Switches that outlast a restart.
void BindDevelopmentSwitches(Container& container);
/// Lets the camera rise from the vehicle, by a slider over the game.
void BindZoomPlugin(Container& container);
/// Other looks of cubes, and how hard they are to cut.
void BindCubePlugins(Container& container);

/// Connects a switch of the panel, a toggle with a text beside it, with what it is kept in. `apply` is called now and
/// at each change.
void SetUpSwitch(SceneObject& object, Subscriptions& subscriptions, PelloramPluginProperties::Switch<bool>& kept,
                 const char* textWhenOn, const char* textWhenOff, std::function<void(bool)> apply);
