#pragma once
#include "engine/base/Tween.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "game/basics/ui/Toggle.h"
#include "game/daily/missions/DailyMissionsScreen.h"
#include "game/showroom/kit/Kit.h"

/// What stands round a level: before it, over it, and after one that was lost.
namespace Kit {

class StartScreenReferenceHolder final : public Component {
 public:
  Ref<Button> buttonStartGame, buttonVipShop, buttonSettings;
  Ref<DailyMissionsButton> buttonDailyMissions;
  FIELDS(buttonStartGame, buttonDailyMissions, buttonVipShop, buttonSettings)
};
void InstallStartScreen(Container& container, SceneObject& screen);

class SettingsScreenReferenceHolder final : public Component {
 public:
  Ref<ToggleComponent> toggleSound, toggleHaptic;
  Ref<Button> buttonRestore, buttonGDPR;
  FIELDS(toggleSound, toggleHaptic, buttonRestore, buttonGDPR)
};
void InstallSettingsScreen(Container& container, SceneObject& screen);

/// Asks whether the player wants to leave the level, or to begin it anew.
class PauseScreenReferenceHolder final : public Component {
 public:
  Ref<SceneObject> screenPresetPause, screenPresetRestart;
  Ref<Button> buttonContinueNo, buttonContinueYes, buttonContinue, buttonRestart;
  FIELDS(screenPresetPause, screenPresetRestart, buttonContinueNo, buttonContinueYes, buttonContinue, buttonRestart)
};
void InstallPauseScreen(Container& container, SceneObject& screen);
void InstallRestartScreen(Container& container, SceneObject& screen);

/// The display during a level: the player drives on below it.
class GameScreenReferenceHolder final : public Component {
 public:
  Ref<Button> buttonPause, buttonRestart, buttonLevelSkip;
  FIELDS(buttonPause, buttonRestart, buttonLevelSkip)
};
void InstallGameScreen(Container& container, SceneObject& screen);

class ConsentScreenReferenceHolder final : public Component {
 public:
  Ref<TextLinks> textBody;
  Ref<Button> buttonPlay;
  FIELDS(textBody, buttonPlay)
};
void InstallConsentScreen(Container& container, SceneObject& screen);

class FailScreenReferenceHolder final : public Component {
 public:
  Ref<Button> tapToContinueButton;
  FIELDS(tapToContinueButton)
};
void InstallFailScreen(Container& container, SceneObject& screen);

}  // namespace Kit
