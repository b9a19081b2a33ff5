#pragma once
#include <optional>
#include <utility>
#include <vector>

#include "engine/compose/Container.h"
#include "game/basics/core/BoosterType.h"
#include "game/level/vehicle/CarParts.h"

// What can still be a prize: the player doesn't have it yet. Each is asked anew for each prize.

class DailyBonusRewardBoostersChecker {
 public:
  virtual ~DailyBonusRewardBoostersChecker() = default;
  /// It doesn't run for good already.
  virtual bool CheckBoosterAvailable(BoosterType type) const = 0;
  /// One of the list, else of all that the daily bonus gives. They take turns: `number` says how many have been chosen
  /// before, and each day of the week begins one further.
  virtual std::optional<BoosterType> TryGetBoosterPriority(const std::vector<BoosterType>& priority,
                                                           int number) const = 0;
};

class DailyBonusRewardCarPartsChecker {
 public:
  virtual ~DailyBonusRewardCarPartsChecker() = default;
  /// The next arch; a pipe when there are no more arches.
  virtual std::optional<std::pair<CarPartType, int>> TryGetParts() const = 0;
};

class DailyBonusRewardCarBodyChecker {
 public:
  virtual ~DailyBonusRewardCarBodyChecker() = default;
  virtual std::optional<int> TryGetCarBodyIndex() const = 0;
};

/// Offers all three.
void BindDailyBonusRewardCheckers(Container& container);
