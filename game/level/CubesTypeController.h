#pragma once
#include "engine/compose/Container.h"
#include "engine/view/Assets.h"
#include "engine/view/Picture.h"
#include "game/level/CubesType.h"

/// How the cubes of one look are drawn, alone and as flat blocks of 2 x 2 up to 32 x 32 with centres 0.6 apart.
struct CubesTypeResources {
  SharedMesh cube, palette4, palette16, palette64, palette256, palette1024;
  Material material;
  TextureId groundTexture = TextureId::None;

  /// Null for kinds without a mesh of their own.
  const SharedMesh* MeshOf(InLevelObjectType kind) const;
};

/// Makes the meshes of a look when it is first asked for.
class CubesTypeController {
 public:
  virtual ~CubesTypeController() = default;
  virtual const CubesTypeResources& GetResources(CubesType type) = 0;
};
void BindCubesTypeController(Container& container);
