#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "game/basics/materials/CubeMeshes.h"

namespace {

using CubeMeshes::CubeRows;
using CubeMeshes::RowCubes;

bool Stands(const CubeRows& rows, int x, int z) {
  return x >= 0 && x < RowCubes && z >= 0 && z < RowCubes && (rows[static_cast<std::size_t>(z)] >> x & 1) != 0;
}

/// Cubes, from the length of an edge.
int Count(float units) {
  return static_cast<int>(std::lround(units / CubeMeshes::Pitch));
}

void ExpectCovered(const CubeRows& rows) {
  const MeshData mesh = CubeMeshes::Standing(rows);
  int tops[RowCubes][RowCubes] = {};
  int sides[3] = {};  // to the front, the left and the right
  for (std::size_t i = 0; i < mesh.vertices.size(); i += 4) {
    const glm::vec3 from = glm::min(mesh.vertices[i].position, mesh.vertices[i + 2].position);
    const glm::vec3 to = glm::max(mesh.vertices[i].position, mesh.vertices[i + 2].position);
    const auto* normal = mesh.vertices[i].normal;
    if (normal[1] > 0) {
      for (int z = Count(from.z); z < Count(to.z); ++z) {
        for (int x = Count(from.x); x < Count(to.x); ++x) ++tops[z][x];
      }
    } else {
      sides[normal[2] < 0 ? 0 : normal[0] < 0 ? 1 : 2] += Count(std::max(to.x - from.x, to.z - from.z));
    }
  }
  int expected[3] = {};
  for (int z = 0; z < RowCubes; ++z) {
    for (int x = 0; x < RowCubes; ++x) {
      const bool stands = Stands(rows, x, z);
      EXPECT_EQ(tops[z][x], stands ? 1 : 0) << x << " " << z;
      if (!stands) continue;
      expected[0] += !Stands(rows, x, z - 1);
      expected[1] += !Stands(rows, x - 1, z);
      expected[2] += !Stands(rows, x + 1, z);
    }
  }
  for (int i = 0; i < 3; ++i) EXPECT_EQ(sides[i], expected[i]) << i;
}

TEST(FieldSkinTest, EveryStandingCubeIsSeenOnceAndNothingElse) {
  CubeRows rows{};
  ExpectCovered(rows);
  rows.fill(~0ull);
  ExpectCovered(rows);
  EXPECT_LE(CubeMeshes::Standing(rows).indices.size(), 36u);
  Random random(5);
  for (auto& row : rows) {
    for (int i = 0; i < 12; ++i) row &= ~(1ull << random.Range(0, RowCubes));
  }
  ExpectCovered(rows);
}

}  // namespace
