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

  /// Enough missions have been claimed or skipped for the main prize.
  virtual bool IsStageFinished() const = 0;
  /// Gives it and chooses the next one.
  virtual void FinishStage(DailyBonusReward& mainReward) = 0;

  Event<DailyMission&> OnMissionAdded;
  Event<DailyMission&> OnPrizeChanged;  // the player has got its part elsewhere
};
void BindDailyMissionsController(Container& container);
