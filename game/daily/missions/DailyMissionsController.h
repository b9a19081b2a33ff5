#pragma once
#include <memory>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/daily/missions/DailyMission.h"

/// What becomes of missions. Whoever shows them makes their rewards here, gives them here, and lets them fly.
class DailyMissionsController {
 public:
  virtual ~DailyMissionsController() = default;

  /// Parts and vehicles stand in the middle of their tile, without a text.
  virtual std::unique_ptr<DailyBonusReward> CreateReward(const DailyMissionPrize& prize) = 0;

  /// The player takes the prize of a finished mission, which is no more.
  virtual void Claim(const DailyMission& mission, DailyBonusReward& reward) = 0;
  /// The player has paid for it instead of doing it. The next one comes.
  virtual void Skip(const DailyMission& mission, DailyBonusReward& reward) = 0;

  /// Once enough missions have been claimed or skipped: gives the main prize, chooses the next one and returns what was
  /// won. Call it in the same moment, so that nothing can come between.
  virtual std::optional<DailyMissionPrize> FinishStage(DailyBonusReward& mainReward) = 0;

  Event<DailyMission&> OnMissionAdded;
  Event<DailyMission&> OnPrizeChanged;  // the player has got its part elsewhere
};
void BindDailyMissionsController(Container& container);
