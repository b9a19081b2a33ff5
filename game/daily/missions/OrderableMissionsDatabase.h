#pragma once
#include "game/daily/missions/DailyMissionsRepository.h"

/// Chooses what becomes a mission. Each cost is a queue that is walked again and again; what the player can't do, or
/// has as a mission already, is passed over until the next round. When nothing else is left, there is no next one.
class OrderableMissionsDatabase {
 public:
  virtual ~OrderableMissionsDatabase() = default;
  /// Five for a new player.
  virtual std::vector<const OrderableDailyMission*> GetFirstOrderMissions() = 0;
  /// What follows a mission that has been finished or skipped.
  virtual const OrderableDailyMission* GetNextMission(const DailyMission& finishedMission) = 0;
  /// When there are too few.
  virtual const OrderableDailyMission* GetNextMission() = 0;
};
void BindOrderableMissionsDatabase(Container& container);
