#pragma once
#include "engine/compose/Container.h"
#include "game/level/field/LevelProgress.h"

/// Progress on a cube level: cubes cut, told every 500.
class CubesCounter : public LevelPart {
 public:
  Event<> OnRestoredProgress;
  Event<int> OnCubesCut;  // how many since it last told: 1,000
  virtual int TotalCountCubes() const = 0;
  /// A saved level stands again with so many cubes cut.
  virtual void NotifyCubeCountChanged(int cubeCount) = 0;
};
void BindCubesCounter(Container& container);
