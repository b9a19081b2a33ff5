#pragma once
#include <vector>

#include "engine/compose/Container.h"
#include "game/basics/core/BoosterType.h"
#include "game/level/ground/CarParts.h"

constexpr BoosterType BoosterOf(CarPartType type) {
  return type == CarPartType::Arch ? BoosterType::ArchPart : BoosterType::PipePart;
}

/// A part that was found and is worn for a while, as it is saved.
struct PartTimeData {
  ::BoosterType BoosterType = ::BoosterType::ArchPart;  // or PipePart
  CarPartCostType CostType = CarPartCostType::Standard;
  float Seconds = 0;  // of play that are left
  int Index = 0;      // in CarPartSettings
};

/// One arch and one pipe at most, from scene to scene and from one start of the game to the next.
class PartsTimeInfo {
 public:
  virtual ~PartsTimeInfo() = default;
  /// In the order in which they were taken.
  virtual const std::vector<PartTimeData>& PartTimeInfo() const = 0;
  /// Null when no such part is worn for a while.
  virtual const PartTimeData* TryGetBoosterTimeData(BoosterType type) const = 0;
  /// A second one of its type is a fault that ends the program.
  virtual void CreateBoosterTimeData(BoosterType type, CarPartCostType costType, float seconds, int index) = 0;
  virtual void ChangeSeconds(BoosterType type, float seconds) = 0;
  virtual void Remove(BoosterType type) = 0;
  virtual void ClearData() = 0;
};
void BindPartsTimeInfo(Container& container);
