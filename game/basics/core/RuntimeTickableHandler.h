#pragma once
#include "engine/compose/Container.h"

/// Ticks what is made during play. One that joins is ticked from the next frame on; one that leaves inside its own tick
/// is not ticked again.
class RuntimeTickableHandler {
 public:
  virtual ~RuntimeTickableHandler() = default;
  virtual void Register(Tickable& tickable) = 0;
  virtual void Unregister(Tickable& tickable) = 0;
};
void BindRuntimeTickableHandler(Container& container);
