#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"
#include "game/payment/TicketsButton.h"
#include "game/vehicle/CarLook.h"

/// "Level completed" in two lines: the first word small, the others large.
class LevelCompletedTitle final : public Component {
 public:
  Ref<Label> small, large;
  FIELDS(small, large)
  void SetText(const std::string& text);
};

class FinalScreenReferenceHolder final : public Component {
 public:
  Ref<LevelCompletedTitle> title;
  std::vector<Ref<SceneObject>> stars;
  Ref<CarLook> vehicle;
  Ref<SceneObject> rewardPanel;  // the rewards stand in it
  Ref<TicketsButton> getRewardButton;
  Ref<Button> noThanksButton;
  FIELDS(title, stars, vehicle, rewardPanel, getRewardButton, noThanksButton)
};

/// Offers FinalScreenController: the rewards of a finished level, and the game that multiplies them.
void BindFinalScreenController(Container& container);

/// Shows it when the level's decoration stands. Then the level has been passed, and the map opens.
void BindFinalScreenCoreStarter(Container& container);
