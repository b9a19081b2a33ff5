#pragma once
#include "engine/base/Event.h"
#include "engine/physics/Collider.h"

/// Tells services what the colliders of its object meet.
class CallbacksComponent : public Component {
 public:
  Event<Collider&> OnEnterTriggerEvent;
  Event<Collider&> OnStayTriggerEvent;  // each physics step
  Event<Collider&> OnExitTriggerEvent;
  Event<Collider&> OnEnterCollisionEvent;  // of solid shapes
  Event<Collider&> OnExitCollisionEvent;

  void OnTriggerEnter(Collider& other) override { OnEnterTriggerEvent.Raise(other); }
  void OnTriggerStay(Collider& other) override { OnStayTriggerEvent.Raise(other); }
  void OnTriggerExit(Collider& other) override { OnExitTriggerEvent.Raise(other); }
  void OnCollisionEnter(Collider& other) override { OnEnterCollisionEvent.Raise(other); }
  void OnCollisionExit(Collider& other) override { OnExitCollisionEvent.Raise(other); }
};
