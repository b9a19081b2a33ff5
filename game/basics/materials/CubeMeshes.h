#pragma once
#include <array>
#include <cstdint>

#include "engine/view/Assets.h"

/// Cubes are 0.59 high and stand 0.6 apart, without a gap. Their texture has the top in its left half and the side in
/// its right one; texture places from 64 on mean the side, and both repeat.
namespace CubeMeshes {

inline constexpr float Pitch = 0.6f;
inline constexpr float Height = 0.59f;

/// A square block with so many cubes on each side, its middle on the ground. It has only what the camera and the sun
/// can see: no underside, and no side towards the end of the field.
MeshData Block(int cubes);

/// Which cubes of a level's part still stand: a row for each z, in it a bit for each x.
inline constexpr int RowCubes = 64;
using CubeRows = std::array<std::uint64_t, RowCubes>;
/// All that can be seen of them, in as few triangles as there are edges; the part's corner is at the origin.
MeshData Standing(const CubeRows& rows);

/// With round edges, its middle at the origin.
MeshData Loose();

/// The same, made once and shared.
inline const SharedMesh& Shared(Assets& assets, int cubes) {
  return assets.Mesh("cubes/" + std::to_string(cubes), [cubes] { return Block(cubes); });
}
inline const SharedMesh& SharedLoose(Assets& assets) {
  return assets.Mesh("cubes/loose", Loose);
}

}  // namespace CubeMeshes
