#pragma once
#include <cstdint>

#include "engine/content/Fields.h"
#include "game/level/looks/TerrainGeometry.h"

struct DestructibleTerrainSettings {
  float BlockSize = 3.84f;              // side, units
  float SimplifyEpsilonPercent = 0.6f;  // of BlockSize: how far a cut edge may lie from where the blades went
  int ResolutionX = 10;                 // blocks
  int ResolutionY = 10;
  FIELDS(BlockSize, SimplifyEpsilonPercent, ResolutionX, ResolutionY)
  RULES(BlockSize > 0, ResolutionX > 0, ResolutionY > 0, CoversItsPartOfTheLevel())

 private:
  bool CoversItsPartOfTheLevel() const;  // neither less nor more
};

/// A square piece of a terrain: what the blades have left of it.
struct DestructibleBlock {
  int Number = 0;
  Outlines Polygons;
  std::int64_t CurrentMagnitude = 0;  // of the rectangle round all of it: progress comes when that shrinks
  int Version = 0;                    // counts the changes
};

/// One skin that covers a part of a roll level, in square blocks. Places on it are measured from its corner, x along
/// the world's x and y along its z.
class DestructibleTerrain {
 public:
  /// `corner`: its world x and z. `fullProgress`: what cutting all of it counts.
  DestructibleTerrain(const DestructibleTerrainSettings& settings, glm::vec2 corner, int fullProgress,
                      int materialIndex);

  int Power() const { return materialIndex_; }
  int FullProgress() const { return fullProgress_; }
  int CurrentProgress() const;
  glm::vec2 GetPositionOffset() const { return corner_; }
  glm::vec2 Size() const;
  const std::vector<DestructibleBlock>& Blocks() const { return blocks_; }

  /// Takes the clip polygon away from the blocks whose square comes near `centre` by `radius`, both in units. False
  /// when nothing was there.
  bool ExecuteClip(const Outline& clip, glm::vec2 centre, float radius);
  /// A saved block as it was. False for a number or an outline that cannot belong to this terrain.
  bool RestoreTerrainPart(int number, Outlines polygons);

  /// Whether any of it is left at a place, counted from its corner.
  bool Covers(glm::vec2 place) const;
  /// Blocks whose remains a box touches: its four corners, counter-clockwise.
  std::vector<const DestructibleBlock*> Touching(const Outline& box) const;
  /// Where a block ends and others begin.
  BlockSimplification SidesOf(int number) const;
  /// The lowest and the highest corner of the rectangle round what is left of a block, units.
  static std::pair<glm::vec2, glm::vec2> ExtentOf(const DestructibleBlock& block);

 private:
  bool Cut(DestructibleBlock& block, const Outline& clip);
  void Replace(DestructibleBlock& block, Outlines polygons);

  DestructibleTerrainSettings settings_;
  glm::vec2 corner_;
  int fullProgress_;
  int materialIndex_;
  ClipperLib::cInt side_;  // of a block
  std::vector<DestructibleBlock> blocks_;
  std::int64_t fullMagnitude_ = 0;  // whole numbers: a terrain that is gone reports its full progress
  std::int64_t magnitude_ = 0;
};
