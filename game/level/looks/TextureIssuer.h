#pragma once
#include "engine/compose/Container.h"
#include "game/basics/materials/CubesType.h"
#include "game/basics/materials/RollTypes.h"
#include "game/level/looks/CubesTypeController.h"
#include "game/level/looks/RollResources.h"

/// The order in which levels go through the looks of cubes.
class CubesOrderController {
 public:
  virtual ~CubesOrderController() = default;
  virtual CubesType GetCubesType(int longIndex) const = 0;
};
void BindCubesOrderController(Container& container);

/// ...and of rolls.
class RollOrderController {
 public:
  virtual ~RollOrderController() = default;
  virtual int RollTypeCount() const = 0;
  virtual RollType GetRollType(int longIndex) const = 0;
};
void BindRollOrderController(Container& container);

/// Loose cubes have lists of looks of their own, which go on from level to level as the order of those that stand.
struct CubeSettings {
  std::vector<CubesType> cubesTextures;     // of what is gathered
  std::vector<CubesType> cutCubesTextures;  // of what flies off
  FIELDS(cubesTextures, cutCubesTextures)
  RULES(!cubesTextures.empty(), !cutCubesTextures.empty())
};

/// The look of each of the level's materials.
class TextureIssuer {
 public:
  virtual ~TextureIssuer() = default;
  virtual CubesType ConvertCubePowerToCubesType(int materialIndex) const = 0;
  virtual RollType ConvertRollPowerToRollType(int materialIndex) const = 0;
  virtual const CubesTypeResources& GetCubesTypeResources(int materialIndex) const = 0;
  virtual const CubesTypeResources& CurrentTexture(int materialIndex) const = 0;     // of a cube that is gathered
  virtual const CubesTypeResources& CurrentCutTexture(int materialIndex) const = 0;  // ...and of one that is cut
  virtual const RollSlicingResources& GetRollResources(int materialIndex) const = 0;
};
void BindTextureIssuer(Container& container);
