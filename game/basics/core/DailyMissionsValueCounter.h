#pragma once
#include "engine/base/Event.h"

/// Tells the daily missions what they ask for and can't see themselves. It lives as long as the program: whoever lets
/// the player do it calls, in whichever scene.
class DailyMissionsValueCounter {
 public:
  /// A piggy bank's coins are the player's.
  void PickUpPiggyBank() { OnPickUpPiggyBank.Raise(); }
  /// The big crystal of the black hole is collected.
  void CompleteBlackHoleLevel() { OnCompleteBlackHoleLevel.Raise(); }

  Event<> OnPickUpPiggyBank, OnCompleteBlackHoleLevel;
};
