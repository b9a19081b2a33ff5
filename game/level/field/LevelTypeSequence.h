#pragma once
#include <vector>

#include "engine/compose/Container.h"
#include "game/level/field/LevelType.h"

/// The kinds of levels in the order in which they come, again and again.
class LevelTypeSequence {
 public:
  virtual ~LevelTypeSequence() = default;
  /// The same as long as the program runs.
  virtual const std::vector<LevelType>& CurrentLevelTypes() const = 0;
  LevelType At(int index) const {
    const std::vector<LevelType>& types = CurrentLevelTypes();
    return types[static_cast<std::size_t>(index) % types.size()];
  }
};
void BindLevelTypeSequence(Container& container);
