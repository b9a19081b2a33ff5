#pragma once
#include "engine/compose/Container.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layouts.h"
#include "game/basics/ui/Screen.h"
#include "game/daily/missions/DailyMissionPanels.h"

class DailyMissionsScreenHolder final : public Component {
 public:
  Ref<ScrollView> list;
  Ref<ListLayout> missionsContent;
  Ref<CanvasGroup> missionsTouch;  // keeps fingers off while something moves
  Ref<DailyMissionRewardPanelController> rewardPanel;
  Ref<SceneObject> rewardScreen, rewardParent;  // a part or a vehicle that was won, in large
  Ref<Button> rewardClaimButton;
  FIELDS(list, missionsContent, missionsTouch, rewardPanel, rewardScreen, rewardParent, rewardClaimButton)
};

/// On the display over the level: opens the missions, and tells how many can be claimed.
class DailyMissionsButton final : public Component {
 public:
  explicit DailyMissionsButton(Tweens& tweens) : tweens_(tweens) {}

  Ref<Button> button;
  Ref<SceneObject> notification;
  Ref<Label> count;
  FIELDS(button, notification, count)

  /// Beats when there are more than before.
  void SetFinished(int missions);

 private:
  Tweens& tweens_;
  int finished_ = 0;
};

/// All missions, the nearest to its end first, and the prize for many of them. Opens with the button alone.
class DailyMissionsEventsController : public Screen {};
void BindDailyMissionsEventsController(Container& container);
