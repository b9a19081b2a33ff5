#pragma once
#include "engine/compose/Container.h"
#include "engine/view/Assets.h"
#include "engine/view/Picture.h"
#include "game/basics/materials/RollTypes.h"
#include "game/level/looks/SkinMeshes.h"

/// How the skin of one look is drawn, wherever it is.
struct RollSlicingResources {
  Material pattern;
  SkinColours colours;
  std::vector<Colour> chips;  // what flies off it
  Material ground;            // what lies under it
  /// The pattern spans a roll's width once, however wide that is; others keep their size.
  bool isWhole = false;
  const SharedMesh* collectable = nullptr;  // part 0 is patterned
};

class RollSlicingResourcesLoader {
 public:
  virtual ~RollSlicingResourcesLoader() = default;
  virtual const RollSlicingResources& GetResources(RollType type) = 0;
};
void BindRollSlicingResourcesLoader(Container& container);
