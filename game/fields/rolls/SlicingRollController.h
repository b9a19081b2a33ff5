#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// The roll that grows before the blades.
class SlicingRollController {
 public:
  virtual ~SlicingRollController() = default;

  /// One physics step of cutting: the skin between the borders, x before the vehicle, rolls up. Begins a new roll when
  /// none grows. The further the joystick is pushed, the faster it grows.
  virtual void ContinueRolling(float leftBorder, float rightBorder, int materialIndex) = 0;
  /// Lets it go.
  virtual void FinishRolling() = 0;
  virtual bool IsRolling() const = 0;
  /// It has grown so large that it must go.
  virtual bool IsFull() const = 0;
  Event<> OnFullRollThrown;
};
void BindSlicingRollController(Container& container);
