#pragma once
#include "engine/compose/Container.h"
#include "engine/view/Assets.h"
#include "engine/view/Picture.h"
#include "game/basics/materials/CubesType.h"
#include "game/basics/materials/InLevelObjectType.h"

/// How the cubes of one look are drawn.
struct CubesTypeResources {
  Material material;
  Colour chips;   // what flies off when one is cut
  Colour ground;  // tints the ground on which they stand
};

/// Cubes stand 0.6 apart on the ground, alone or in flat square blocks. All looks share their meshes; a block is one
/// flat top and its outer sides, since nobody sees the sides between its cubes.
class CubesTypeController {
 public:
  virtual ~CubesTypeController() = default;
  virtual const CubesTypeResources& GetResources(CubesType type) = 0;
  /// Null for kinds without one.
  virtual const SharedMesh* MeshOf(InLevelObjectType kind) = 0;
  /// A cube with round edges and its middle at the origin: for those that fly or lie in the trunk.
  virtual const SharedMesh& LooseCube() = 0;
};
void BindCubesTypeController(Container& container);
