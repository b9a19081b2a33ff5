#pragma once
#include "engine/compose/Container.h"

/// The hole in the ground. Cubes near it are pulled, those over it fall in, and with each it grows.
class CrystalLevelBlackHoleController {
 public:
  virtual ~CrystalLevelBlackHoleController() = default;
  /// From now on there is a hole.
  virtual void Open() = 0;
  /// 400 make its radius a unit longer.
  virtual void IncreaseSize(int size) = 0;
  /// By so many newtons; the zone in which it pulls grows too.
  virtual void IncreaseSuckForce(float change) = 0;
  virtual void SetWinState() = 0;
};
void BindCrystalLevelBlackHoleController(Container& container);
