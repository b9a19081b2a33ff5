#pragma once
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"
#include "game/showroom/kit/Kit.h"
#include "game/showroom/missions/MissionDays.h"
#include "game/showroom/products/Prizes.h"

namespace Kit {

/// A mission, or the day with a dot for each of its missions. Templates: kit/mission, screens/kitMissions.
class MissionPanelView final : public Component {
 public:
  Ref<Label> missionName;
  Ref<PrizeView> prizePoint;
  Ref<Button> claimButton, finishingMission;  // the second one skips it, and shows how far it is
  Ref<SceneObject> passed;
  OptionalRef<Label> text;
  OptionalRef<SceneObject> adsPanelActive, adsPanelInactive, ticketPanel;
  std::vector<Ref<Panel>> dots;
  Colour startColour, doneColour;  // of the dots
  FIELDS(missionName, prizePoint, claimButton, finishingMission, passed, text, adsPanelActive, adsPanelInactive,
         ticketPanel, dots, startColour, doneColour)

  /// A tick for a prize that was taken, CLAIM for one that waits, else how far it is. `count`: of dots.
  void ShowState(const MissionTask& task, int count = 0) const;
};

class MissionsReferenceHolder final : public Component {
 public:
  Ref<MissionPanelView> missionPanelMainPrize;
  std::vector<Ref<MissionPanelView>> missionPanels;
  Ref<Label> timer;
  Ref<Button> resetMissionButton;
  Ref<SceneObject> resetAd, resetTicket;  // what it costs
  FIELDS(missionPanelMainPrize, missionPanels, timer, resetMissionButton, resetAd, resetTicket)
  RULES(missionPanels.size() == MissionsADay)
};

/// The missions of the day. They pay the kit's gems; an ad finishes one.
void InstallMissions(Container& container, SceneObject& screen);
/// The same in the game's money, and a ticket does it too.
void InstallGameMissions(Container& container, SceneObject& screen);

}  // namespace Kit
