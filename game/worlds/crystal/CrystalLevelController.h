#pragma once
#include "engine/compose/Container.h"

/// What is special about the world of the black hole: the helps before play, the great crystal at its end.
void BindCrystalLevelController(Container& container);
