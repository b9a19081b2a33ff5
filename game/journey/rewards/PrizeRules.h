#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <utility>

#include "engine/compose/Container.h"
#include "game/basics/core/BoosterType.h"
#include "game/level/ground/CarParts.h"

/// What can be a prize now: things that the player doesn't have yet and hasn't won a moment ago, and coins that suit
/// the level. Ask anew for each prize.
class PrizeRules {
 public:
  virtual ~PrizeRules() = default;
  /// Not owned for good.
  virtual bool IsMissing(BoosterType type) const = 0;
  /// The first missing one from place `from` on. The list is a ring: any number from 0 on is a place.
  virtual std::optional<BoosterType> NextBooster(std::span<const BoosterType> list, int from) const = 0;
  /// The next arch; a pipe when there are no more arches.
  virtual std::optional<std::pair<CarPartType, int>> NextPart() const = 0;
  virtual std::optional<int> NextBody() const = 0;
  /// So many percent of what the level pays, `times` over, up to a round number.
  virtual std::int64_t Coins(int percent, int times = 1) const = 0;
};
void BindPrizeRules(Container& container);
