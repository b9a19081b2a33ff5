#pragma once
#include "engine/view/Assets.h"

/// Cubes are 0.59 high and stand 0.6 apart, without a gap. Their texture has the top in its left half and the side in
/// its right one; texture places from 64 on mean the side, and both repeat.
namespace CubeMeshes {

inline constexpr float Pitch = 0.6f;
inline constexpr float Height = 0.59f;

/// A square block with so many cubes on each side, its middle on the ground. It has only what the camera and the sun
/// can see: no underside, and no side towards the end of the field.
MeshData Block(int cubes);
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
