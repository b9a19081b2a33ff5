#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/basics/core/CutLevel.h"

/// Who holds the vehicle. Each lets go of its own hold alone.
enum class InputLock { Screen, UpgradeSpot, Focus, Ad, Connection, Decoration, BonusLevel };

/// Drives the vehicle by the joystick. Input flows while nobody holds it.
class PlayerController {
 public:
  virtual ~PlayerController() = default;
  virtual bool IsLocked() const = 0;
  virtual void LockInput(InputLock by) = 0;
  virtual void UnlockInput(InputLock by) = 0;
  virtual bool IsMoved() const = 0;
  Event<> OnFirstMove;  // once a scene
};
void BindPlayerController(Container& container);

/// The body's tilt: it leans with changes of speed and direction and swings back.
class PlayerAnimationController {
 public:
  virtual ~PlayerAnimationController() = default;
  virtual void AddLinearSpeed(float delta) = 0;   // units a second
  virtual void AddAngularSpeed(float angle) = 0;  // degrees
};
void BindPlayerAnimationController(Container& container);

/// The vehicle's speed as cutting lowers it.
class PlayerSpeedController {
 public:
  virtual ~PlayerSpeedController() = default;
  virtual float ResultSpeed() const = 0;  // units a second; below 0 it backs off
  /// Of the last cut.
  virtual ::CutLevel CutLevel() const = 0;
};
void BindPlayerSpeedController(Container& container);
