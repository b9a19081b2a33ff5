#pragma once
#include "engine/base/Event.h"
#include "engine/scene/SceneObject.h"

/// Tells whether its object is shown: true each time it appears, also when a parent is shown again; false when the
/// object itself is switched off. A parent that is hidden is not told.
class LifeTimeCallbacksComponent final : public Component {
 public:
  Event<bool> OnEnableEvent;

  void OnEnable() override {
    if (Object().IsActive()) OnEnableEvent.Raise(true);
  }
  void OnDisable() override {
    if (!Object().IsActive()) OnEnableEvent.Raise(false);
  }
};
