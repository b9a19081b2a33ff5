#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// Whether the vehicle is on the island or out on the level.
class IslandState {
 public:
  virtual ~IslandState() = default;
  Event<> OnEnterIsland;
  Event<> OnExitIsland;
  virtual bool OnIsland() const = 0;
};
void BindIslandState(Container& container);
