#pragma once
#include "engine/compose/Container.h"

/// What is special about a visit of sand or snow: all loot found is a win, and whoever runs out of time keeps what was
/// found until then.
void BindSandLevelController(Container& container);
