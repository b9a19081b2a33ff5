#include "game/rolls/SkinWalls.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/physics/PhysicsWorld.h"

namespace {

constexpr int CellsInBlock = 6;      // on each side
constexpr float WallHeight = 2;      // units
constexpr float ClearRadius = 2.6f;  // units round the vehicle's middle

/// Which cells of a skin lie within what is left of it.
class SkinCells {
 public:
  SkinCells(const DestructibleTerrain& terrain, glm::vec2 vehicle)
      : blocks_(static_cast<int>(std::lround(std::sqrt(terrain.Blocks().size())))),
        size_(terrain.Size().x / static_cast<float>(blocks_ * CellsInBlock)),
        isSolid_(static_cast<std::size_t>(Count() * Count())) {
    for (int z = 0; z < Count(); ++z) {
      for (int x = 0; x < Count(); ++x) {
        const DestructibleBlock& block =
            terrain.Blocks()[static_cast<std::size_t>(x / CellsInBlock + z / CellsInBlock * blocks_)];
        const glm::vec2 middle = (glm::vec2(x, z) + 0.5f) * size_;
        const bool isFree = glm::distance(middle + terrain.GetPositionOffset(), vehicle) < ClearRadius;
        At(x, z) = !isFree && (block.Version == 0 || IsWithin(block, middle));
      }
    }
  }
  int Count() const { return blocks_ * CellsInBlock; }
  float Size() const { return size_; }
  std::vector<bool>::reference At(int x, int z) { return isSolid_[static_cast<std::size_t>(x + z * Count())]; }

 private:
  bool IsWithin(const DestructibleBlock& block, glm::vec2 middle) const {
    const auto hasAll = [&](const Outline& outline) {
      for (const glm::vec2 corner : {glm::vec2(-0.49f), {0.49f, -0.49f}, {-0.49f, 0.49f}, {0.49f, 0.49f}}) {
        if (ClipperLib::PointInPolygon(VectorEx::ToVector2i(middle + corner * size_), outline) == 0) return false;
      }
      return true;
    };
    return std::any_of(block.Polygons.begin(), block.Polygons.end(), hasAll);
  }

  int blocks_;  // on each side
  float size_;  // of a cell, units
  std::vector<bool> isSolid_;
};

}  // namespace

void AddSkinWalls(SceneObject& object, const SlicingTerrainController& skins, glm::vec2 vehicle) {
  for (const DestructibleTerrain& terrain : skins.Terrains()) {
    SkinCells cells(terrain, vehicle);
    for (int z = 0; z < cells.Count(); ++z) {
      for (int x = 0; x < cells.Count(); ++x) {
        if (!cells.At(x, z)) continue;
        // As long as it goes, then as far on as whole rows of that length follow.
        int right = x, far = z;
        while (right < cells.Count() && cells.At(right, z)) ++right;
        const auto isRow = [&](int row) {
          for (int i = x; i < right; ++i) {
            if (!cells.At(i, row)) return false;
          }
          return true;
        };
        while (far < cells.Count() && isRow(far)) {
          for (int i = x; i < right; ++i) cells.At(i, far) = false;
          ++far;
        }
        const glm::vec2 low = terrain.GetPositionOffset() + glm::vec2(x, z) * cells.Size();
        const glm::vec2 size = glm::vec2(right - x, far - z) * cells.Size();
        object.Add<BoxCollider>([&](BoxCollider& box) {
          box.centre = {low.x + size.x / 2, WallHeight / 2, low.y + size.y / 2};
          box.size = {size.x, WallHeight, size.y};
        });
      }
    }
  }
}
