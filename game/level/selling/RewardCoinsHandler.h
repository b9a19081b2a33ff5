#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// The coin pile at the sell building: at most 225 coins that share one sum. Driving through it pays.
class RewardCoinsHandler {
 public:
  virtual ~RewardCoinsHandler() = default;
  Event<int> HeapAmountChanged;  // coins in the pile
  virtual int HipAmount() const = 0;
  /// The pile's sum grows now, and is saved with whatever else changes in this frame. It is paid no sooner than the
  /// coins that are still on their way for it.
  virtual void AddValue(float value, int coming = 0) = 0;
  /// Shows one coin more, or one that lands on the full pile and vanishes in it.
  virtual void ShowCoin() = 0;
};
void BindRewardCoinsHandler(Container& container);
