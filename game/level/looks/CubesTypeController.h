#pragma once
#include "engine/compose/Container.h"
#include "engine/view/Assets.h"
#include "engine/view/Picture.h"
#include "game/basics/materials/CubesType.h"

/// How the cubes of one look are drawn.
struct CubesTypeResources {
  Material material;
  Colour chips;     // what flies off when one is cut
  Material ground;  // on which they stand
};

/// The looks of cubes. All share one mesh.
class CubesTypeController {
 public:
  virtual ~CubesTypeController() = default;
  virtual const CubesTypeResources& GetResources(CubesType type) = 0;
  /// A cube with round edges and its middle at the origin: for those that fly or lie in the trunk.
  virtual const SharedMesh& LooseCube() = 0;
};
void BindCubesTypeController(Container& container);

/// The ground under a look: a pale pattern, in a touch of the look's colour.
Material GroundMaterial(Assets& assets, int look, Colour tint);
