#pragma once
#include "game/basics/core/CallbacksComponent.h"
#include "game/level/boosters/BoosterSpawnAnimator.h"

/// Base of what falls out behind the vehicle for the player to drive over. It stands on the object that falls.
class IInLevelSpawnableBase : public Component {
 public:
  explicit IInLevelSpawnableBase(Lazy<BoosterSpawnAnimator> animator) : animator_(animator) {}

  Ref<CallbacksComponent> touch;  // its object is on while it can be touched
  Colour sparks;                  // that it leaves
  FIELDS(touch, sparks)

  Event<IInLevelSpawnableBase&> OnTriggerEnterEvent;  // by the vehicle, once it lies
  Event<IInLevelSpawnableBase&> OnSpawnAnimationFinished;
  Event<IInLevelSpawnableBase&> OnDestroyAnimationFinished;  // its object is gone after this frame

  /// Falls in its turn.
  void Spawn();
  /// Once it lies.
  void Destroy();

 private:
  Lazy<BoosterSpawnAnimator> animator_;
  Subscriptions subscriptions_;
};
