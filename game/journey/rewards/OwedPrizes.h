#pragma once
#include <vector>

#include "game/basics/core/KeyValueStore.h"
#include "game/journey/rewards/DailyBonusReward.h"

/// A prize that is the player's already but is still being shown.
struct OwedPrize {
  static constexpr int SpentOnVisit = 1;  // of tickets: they come back if the visit to a bonus level is cut off

  DailyBonusRewardType type{};
  int kind = 0;  // BoosterType, CarPartType or SpentOnVisit, else 0
  std::int64_t value = 0;
  bool operator==(const OwedPrize&) const = default;
};

/// The record of owed prizes: it is saved with what was paid for them, in whichever scene. Equal ones are
/// interchangeable.
class OwedPrizes {
 public:
  explicit OwedPrizes(KeyValueStore& store) : store_(store) {}
  OwedPrizes(const OwedPrizes&) = delete;

  /// Those that can be read, in the order in which they were won.
  std::vector<OwedPrize> All() const;
  void Add(const OwedPrize& prize);
  /// One that is equal.
  void Remove(const OwedPrize& prize);

 private:
  void Write(const std::vector<OwedPrize>& prizes);

  KeyValueStore& store_;
};

/// Gives what a kill or the end of a scene has left over, as soon as the next level runs.
void BindOwedPrizesGiver(Container& container);
