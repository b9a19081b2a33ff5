#pragma once
#include <algorithm>
#include <vector>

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

/// What the letter brings: settings/letter.xml.
struct LetterSettings {
  struct Row {
    int away = 0;               // whole days: for as many, and for more as far as the next row
    int secondsOfBoosters = 0;  // of each
    int gems = 0;
    int coins = 0;  // percent of what a level pays
    FIELDS(away, secondsOfBoosters, gems, coins)
    RULES(away > 0, secondsOfBoosters > 0, gems > 0, coins > 0)
  };
  std::vector<Row> rows;
  FIELDS(rows)
  RULES(!rows.empty(), std::ranges::is_sorted(rows, {}, &Row::away))

  int FewestDays() const { return rows.front().away; }
};

/// The letter: up to three boosters, coins and gems, more of them the longer the player was away.
class WelcomeBackBonusScreenController : public Screen {
 public:
  virtual void Show() = 0;
  Event<> OnPresentsGiven;
};
void BindWelcomeBackBonusScreen(Container& container, int daysAway);
