#pragma once
#include <vector>

#include "engine/compose/Container.h"
#include "game/basics/core/BoosterType.h"

/// A running booster as it is saved.
struct BoosterTimeData {
  ::BoosterType BoosterType = ::BoosterType::InfiniteCapacity;
  float Seconds = 0;  // of play that are left
};

/// The timed boosters that run, one record each, from scene to scene and from one start of the game to the next. Owned
/// ones are not among them.
class BoostersTimeInfo {
 public:
  virtual ~BoostersTimeInfo() = default;
  /// In the order in which they were started.
  virtual const std::vector<BoosterTimeData>& BoosterTimeInfos() const = 0;
  /// A booster of this type begins, or goes on from its record.
  virtual void Begin(BoosterType type, float seconds) = 0;
  virtual void ChangeSeconds(BoosterType type, float seconds) = 0;
  /// Soon, together with what was paid for a change. Every other save has them too.
  virtual void Save() = 0;
  virtual void Remove(BoosterType type) = 0;
  virtual void ClearData() = 0;
};
void BindBoostersTimeInfo(Container& container);
