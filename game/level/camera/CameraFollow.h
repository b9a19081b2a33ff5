#pragma once
#include <glm/vec3.hpp>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/basics/core/CameraViewType.h"

/// The camera above and behind the vehicle: near on the island, in one of four heights on the field.
class CameraFollow {
 public:
  virtual ~CameraFollow() = default;
  virtual ::CameraViewType CameraViewType() const = 0;
  Event<> OnPlayerIsBase;     // the vehicle comes back to the island
  Event<> OnPlayerIsPlaying;  // ...and leaves it
  virtual bool PlayerIsUpgrading() const = 0;
  virtual void SetPlayerIsUpgrading(bool value) = 0;
  virtual bool MapTransition() const = 0;
  virtual void SetMapTransition(bool value) = 0;
  virtual bool IsFollow() const = 0;
  virtual void SetIsFollow(bool value) = 0;
  virtual bool PlayerIsBase() const = 0;

  /// From 0 to 1: how far the camera rises from the usual height on the field, as the zoom switches say.
  virtual void SetScale(float scale) = 0;
  /// The next height, kept for good.
  virtual void CycleCameraForward() = 0;
  /// A look at a place until UnFocus.
  virtual void FocusOnPosition(glm::vec3 position, float zoom, glm::vec3 offset, bool slow) = 0;
  virtual void UnFocus() = 0;
  /// Until the next stored change.
  virtual void SetTempCameraType(::CameraViewType type) = 0;
  /// Glides over to the workshop. It stays there only while the camera doesn't follow.
  virtual void LookCameraPosition() = 0;
};
void BindCameraFollow(Container& container);
