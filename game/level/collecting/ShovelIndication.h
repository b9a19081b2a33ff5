#pragma once
#include "engine/compose/Container.h"

/// The box that shows over a full trunk.
class ShovelIndication {
 public:
  virtual ~ShovelIndication() = default;
  virtual void EnableIndication() = 0;
  virtual void DisableIndication() = 0;
};
void BindShovelIndication(Container& container);
