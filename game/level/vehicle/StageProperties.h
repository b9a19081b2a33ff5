#pragma once
#include "engine/compose/Container.h"

/// What of the vehicle can be seen to get better.
enum class Item { BladeWidth = 0, BladeSteel = 1, BladeForm = 2, TrunkCapacity = 3, Wheels = 4 };

/// How far each item is, as an index from 0.
class StageProperties {
 public:
  virtual ~StageProperties() = default;
  /// As the player owns it. After the last one it begins again from 0.
  virtual int Index(Item item) const = 0;
  virtual int MaxIndex(Item item) const = 0;
  /// With the boosters that run now.
  virtual int TempIndex(Item item) const = 0;
  /// How often it has been through all of them.
  virtual int Stage(Item item) const = 0;
};
void BindStageProperties(Container& container);
