#pragma once
#include "engine/compose/Container.h"

/// Repairs the highest level that the player may travel to, once for each save: older ones knew it from the map alone.
void BindHighestAvailableLevelParser(Container& container);
