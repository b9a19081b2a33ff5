#pragma once
#include "engine/compose/Container.h"

/// What the player hears and feels of the hole at work.
class CrystalFeedback {
 public:
  virtual ~CrystalFeedback() = default;
  virtual void CollectedCube() = 0;  // not for each of many at a time
  virtual void CollectedAllCubes() = 0;
  virtual void CollectedBigCrystal() = 0;
  virtual void Failed() = 0;
};
void BindCrystalFeedback(Container& container);
