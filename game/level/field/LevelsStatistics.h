#pragma once
#include <array>
#include <vector>

#include "engine/compose/Container.h"
#include "engine/content/Fields.h"

/// One block of 4,096 cubes in a level's template: tables/levels.txt.
struct LevelBlock {
  int level = 0;          // the template's number
  TemplateName ground;    // what the level lies on; the same for all its blocks
  Signed x, z;            // of its middle, units
  int materialIndex = 0;  // which of the level's materials, from 0
  FIELDS(level, ground, x, z, materialIndex)
  RULES(level < 80, materialIndex < 4)
};

struct LevelStatistics {
  static constexpr int MostTypes = 4;
  int CubesAmount = 0;
  int CubeTypeCount = 0;
  int CubeTypeAccumulatedCount = 0;                  // of all levels before it
  std::array<int, MostTypes> CubeAmountByType = {};  // cubes of each of its materials
};

/// What each level is made of. Every later price and reward follows from it.
class LevelsStatistics {
 public:
  virtual ~LevelsStatistics() = default;
  virtual const std::vector<LevelBlock>& Blocks(int levelIndex) const = 0;
  /// Any level from 0 on.
  virtual LevelStatistics At(int levelIndex) const = 0;
  /// Of a level as it would follow another one. `overlaps`: its first material is the last one before it. `isFlat`: all
  /// of its cubes are of one material.
  virtual LevelStatistics After(const LevelStatistics& previous, int levelIndex, bool overlaps, bool isFlat) const = 0;
};
void BindLevelsStatistics(Container& container);

/// Which template a level is played on: the first 30 once, later ones again and again.
int GetLevelTemplateIndex(int levelIndex);
inline constexpr int LevelTemplateCount = 80;
