#pragma once
#include <string>

#include "engine/compose/Container.h"
#include "game/basics/core/BoosterType.h"

/// How boosters, and parts that are lent like them, are called and which icons stand for them.
class BoostersInfo {
 public:
  virtual ~BoostersInfo() = default;
  /// The name of a sprite.
  virtual const std::string& GetIconByType(BoosterType type) const = 0;
  virtual const std::string& GetNameByType(BoosterType type) const = 0;
};
void BindBoostersInfo(Container& container);
