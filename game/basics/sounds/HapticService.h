#pragma once
#include "engine/compose/Container.h"
#include "game/basics/core/CutLevel.h"

/// Short pulses that the player feels. They are paced: one that comes too soon after another is dropped.
class HapticService {
 public:
  virtual ~HapticService() = default;
  virtual void ShredCube() = 0;
  virtual void MakeCut(CutLevel level) = 0;
  virtual void TapToContinue() = 0;
  virtual void StopContinuous() = 0;
  virtual void Click() = 0;
  virtual void Failure() = 0;
  virtual void DefaultedToClassicCameraMode() = 0;
  virtual void Success() = 0;
  virtual void Stop() = 0;
};
void BindHapticService(Container& container);
