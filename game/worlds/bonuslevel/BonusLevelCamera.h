#pragma once
#include "engine/compose/Container.h"

/// The camera of a bonus level: it shows the whole of it, comes near, and then follows, more closely after some
/// seconds.
class BonusLevelCameraFollow {
 public:
  virtual ~BonusLevelCameraFollow() = default;
  virtual void MoveToStartPosition() = 0;
  virtual void StartFollow() = 0;
  /// By so many units, along the way that it looks.
  virtual void BackOff(float distance) = 0;
};
void BindBonusLevelCameraFollow(Container& container);
