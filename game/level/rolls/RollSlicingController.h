#pragma once
#include "engine/compose/Container.h"

/// Levels whose ground is covered with a skin: the blades lift it off, and it rolls up before them.
void BindRollSlicingController(Container& container);
