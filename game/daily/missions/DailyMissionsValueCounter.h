#pragma once
#include "game/daily/missions/DailyMissionsDatabase.h"

/// Tells the daily missions what they can't see themselves. Whoever lets the player do it calls, in whichever scene.
class DailyMissionsValueCounter {
 public:
  explicit DailyMissionsValueCounter(DailyMissionsDatabase& missions) : missions_(missions) {}
  DailyMissionsValueCounter(const DailyMissionsValueCounter&) = delete;

  /// A piggy bank's coins are the player's.
  void PickUpPiggyBank() { missions_.Add(DailyMissionTarget::PickUpPiggyBank, 1); }
  /// The big crystal of the black hole is collected.
  void CompleteBlackHoleLevel() { missions_.Add(DailyMissionTarget::CompleteBlackHoleLevel, 1); }

 private:
  DailyMissionsDatabase& missions_;
};
