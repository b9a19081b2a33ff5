#pragma once
#include "engine/compose/Container.h"
#include "game/basics/materials/CubesType.h"
#include "game/basics/materials/RollTypes.h"
#include "game/level/cubes/CubesTypeController.h"
#include "game/level/rolls/RollResources.h"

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

/// The look of each of the level's materials. `power` is the material's number on this level, from 0.
class TextureIssuer {
 public:
  virtual ~TextureIssuer() = default;
  virtual CubesType ConvertCubePowerToCubesType(int power) const = 0;
  virtual RollType ConvertRollPowerToRollType(int power) const = 0;
  virtual const CubesTypeResources& GetCubesTypeResources(int power) const = 0;
  virtual const RollSlicingResources& GetRollResources(int power) const = 0;
};
void BindTextureIssuer(Container& container);
