#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Layouts.h"
#include "engine/view/MeshRenderer.h"
#include "game/daily/dailybonus/DailyBonusRewardController.h"

class DailyBonusRewardScreenReferenceHolder final : public Component {
 public:
  Ref<CanvasGroup> behind;  // makes room meanwhile
  Ref<Image> flyer;         // the closed box on its way, over everything
  Ref<Rect> place;          // where it opens
  Ref<SceneObject> box;
  Ref<MeshRenderer> model;            // in the box, open
  Ref<SceneObject> preparationLight;  // while it gets ready
  Ref<SceneObject> shine, confetti, title;
  Ref<GridLayout> rewards;
  Ref<Button> collectButton;
  FIELDS(behind, flyer, place, box, model, preparationLight, shine, confetti, title, rewards, collectButton)
};

/// Opens chests and gifts: the box flies out of its place into the middle, bursts open, and gives what is in it when
/// the player has seen it. Until then the caller owes it.
class DailyBonusRewardScreen {
 public:
  virtual ~DailyBonusRewardScreen() = default;
  using Rewards = DailyBonusRewardController::Rewards;

  /// `box` is the closed picture; it comes back as `opened`. Ends when it is in its place again.
  virtual Routine Open(Image& box, ModelName model, std::string opened, Rewards rewards) = 0;
};
void BindDailyBonusRewardScreen(Container& container);
