#include "game/rolls/SkinWalls.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int CellsInBlock = 6;  // on each side

/// All four corners of the cell.
bool IsWithin(const DestructibleBlock& block, glm::vec2 middle, float size) {
  const auto hasAll = [&](const Outline& outline) {
    for (const glm::vec2 corner : {glm::vec2(-0.49f), {0.49f, -0.49f}, {-0.49f, 0.49f}, {0.49f, 0.49f}}) {
      if (ClipperLib::PointInPolygon(VectorEx::ToVector2i(middle + corner * size), outline) == 0) return false;
    }
    return true;
  };
  return std::any_of(block.Polygons.begin(), block.Polygons.end(), hasAll);
}

}  // namespace

std::vector<StandingCells> FindStanding(const SlicingTerrainController& skins) {
  std::vector<StandingCells> all;
  for (const DestructibleTerrain& terrain : skins.Terrains()) {
    const int blocks = static_cast<int>(std::lround(std::sqrt(terrain.Blocks().size())));  // on each side
    const int count = blocks * CellsInBlock;
    StandingCells& cells =
        all.emplace_back(terrain.GetPositionOffset(), count, terrain.Size().x / static_cast<float>(count));
    for (int z = 0; z < count; ++z) {
      for (int x = 0; x < count; ++x) {
        const DestructibleBlock& block =
            terrain.Blocks()[static_cast<std::size_t>(x / CellsInBlock + z / CellsInBlock * blocks)];
        const glm::vec2 middle = cells.MiddleOf(x, z) - terrain.GetPositionOffset();
        cells.At(x, z) = block.Version == 0 || IsWithin(block, middle, cells.Size());
      }
    }
  }
  return all;
}
