#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"
#include "engine/ui/Layouts.h"
#include "game/basics/ui/Screen.h"

class WelcomeBackBonusScreenReferenceHolder final : public Component {
 public:
  Ref<SceneObject> letterClosedObject, letterOpenedObject;
  Ref<SceneObject> letterFront;  // of the open one: presents come out behind it
  Ref<SceneObject> rewardSpawnPoint;
  Ref<GridLayout> rewardGrid;
  Ref<Button> openButton;  // opens the letter, then takes what was in it
  Ref<Label> buttonText;
  FIELDS(letterClosedObject, letterOpenedObject, letterFront, rewardSpawnPoint, rewardGrid, openButton, buttonText)
};

/// The letter: up to three boosters, coins and gems, more of them the longer the player was away.
class WelcomeBackBonusScreenController : public Screen {
 public:
  virtual void Show() = 0;
};
void BindWelcomeBackBonusScreen(Container& container, int daysAway);
