#pragma once
#include "engine/base/Routine.h"
#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"

/// One ghost: a see-through vehicle with a name and a flag. It cuts, gathers and sells nothing.
class GhostPlayerController {
 public:
  virtual ~GhostPlayerController() = default;
  /// What moves. "GhostPlayer" by name.
  virtual SceneObject& Transform() const = 0;
  /// Units that its blade would cut.
  virtual float BladeSize() const = 0;

  /// There, turned anyhow.
  virtual void SpawnPosition(glm::vec3 point) = 0;
  /// As somebody else: looks, name and flag are new.
  virtual void ReturnToLevel() = 0;
  virtual void Show() = 0;
  virtual void Hide() = 0;
  /// It is gone for good.
  virtual void Disable() = 0;

  /// Drives to the point as a person would: not quite straight, and with a rest now and then.
  virtual Routine MoveTopPosition(glm::vec3 point) = 0;
  /// The same by itself, until it is there or stopped.
  virtual void MoveToPoint(glm::vec3 point) = 0;
  virtual void StopMove() = 0;

  virtual void Upgrade() = 0;
  virtual void MaxUpgrade() = 0;
  virtual void ChangeBody() = 0;
  virtual void ChangeDetails() = 0;
};
/// Offers Factory<GhostPlayerController>.
void BindGhostPlayerController(Container& container);
