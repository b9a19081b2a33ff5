#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// The coin pile at the sell building: at most 225 coins that share one sum. Driving through it pays.
class RewardCoinsHandler {
 public:
  virtual ~RewardCoinsHandler() = default;
  Event<int> HeapAmountChanged;  // coins in the pile
  virtual int HipAmount() const = 0;
  /// The pile's sum grows now, and is saved with whatever else changes in this frame.
  virtual void AddValue(float value) = 0;
  /// Shows one coin more, or one that lands on the full pile and vanishes in it.
  virtual void ShowCoin() = 0;
};
void BindRewardCoinsHandler(Container& container);
