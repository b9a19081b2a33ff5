#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// The store in which players pay with money.
class IAP {
 public:
  Event<> OnInteractionStarted;  // the store is busy: the game must not be touched meanwhile
  Event<> OnInteractionEnded;
};
/// There is no store yet: it is never busy.
inline void BindIAP(Container& container) {
  container.Single<IAP>();
}
