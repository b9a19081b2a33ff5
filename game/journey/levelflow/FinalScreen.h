#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"
#include "game/basics/localization/SceneTexts.h"
#include "game/basics/payment/TicketsButton.h"

/// How a level ended, in two lines: the first word small, maybe with the level's number, and the others large.
class LevelTitle final : public Component {
 public:
  explicit LevelTitle(ILocalizedGame& texts) : texts_(texts) {}

  TextKey key{"LevelCompleted"};
  Ref<Label> small, large;
  OptionalRef<Label> next;  // says what follows the first line of the text
  FIELDS(key, small, large, next)

  void SetNumber(int level);
  void OnWake() override;

 private:
  void Show();
  ILocalizedGame& texts_;
  std::string number_;
};

class FinalScreenReferenceHolder final : public Component {
 public:
  std::vector<Ref<SceneObject>> stars;
  Ref<SceneObject> picture;      // empty: each scene puts its own into it
  Ref<SceneObject> rewardPanel;  // the rewards stand in it
  Ref<TicketsButton> getRewardButton;
  Ref<Button> noThanksButton;
  FIELDS(stars, picture, rewardPanel, getRewardButton, noThanksButton)
};

/// Offers FinalScreenController: the rewards of a finished level, and the game that multiplies them.
void BindFinalScreenController(Container& container);

/// Shows it when the level's decoration stands. Then the level has been passed, and the map opens.
void BindFinalScreenCoreStarter(Container& container);
