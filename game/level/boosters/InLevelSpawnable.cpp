#include "game/level/boosters/InLevelSpawnable.h"

#include "game/level/island/IslandTriggers.h"

void IInLevelSpawnableBase::Spawn() {
  animator_->Spawn(Object(), [this] {
    subscriptions_.On(touch->OnEnterTriggerEvent, [this](Collider& other) {
      if (IsCharacter(other)) OnTriggerEnterEvent.Raise(*this);
    });
    touch->Object().SetActive(true);
    OnSpawnAnimationFinished.Raise(*this);
  });
}

void IInLevelSpawnableBase::Destroy() {
  subscriptions_.Clear();
  touch->Object().SetActive(false);
  animator_->Destroy(Object(), sparks, [this] { OnDestroyAnimationFinished.Raise(*this); });
}
