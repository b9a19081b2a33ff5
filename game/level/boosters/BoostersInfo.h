#pragma once
#include <string>

#include "engine/compose/Container.h"
#include "game/basics/core/BoosterType.h"

/// How boosters, and parts that are lent like them, are called and which icons stand for them.
class BoostersInfo {
 public:
  virtual ~BoostersInfo() = default;
  /// The name of a sprite. Some boosters have another one for lists, where it has to be told from its neighbours; it is
  /// the same as ever for the others.
  virtual const std::string& GetIconByType(BoosterType type, bool alternativeIcon) const = 0;
  /// For prizes, which are always in colour: so is every icon we have.
  const std::string& GetColorIconByType(BoosterType type, bool alternativeIcon) const {
    return GetIconByType(type, alternativeIcon);
  }
  virtual const std::string& GetNameByType(BoosterType type) const = 0;
};
void BindBoostersInfo(Container& container);
