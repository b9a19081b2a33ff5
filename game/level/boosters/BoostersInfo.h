#pragma once
#include <string>

#include "engine/compose/Container.h"
#include "game/level/boosters/Booster.h"

/// How boosters are called and which icons stand for them.
class BoostersInfo {
 public:
  virtual ~BoostersInfo() = default;
  /// The name of a sprite. Parts of the car have none: std::out_of_range.
  virtual const std::string& GetIconByType(BoosterType type) const = 0;
  virtual const std::string& GetNameByType(BoosterType type) const = 0;
};
void BindBoostersInfo(Container& container);
