#pragma once
#include "engine/compose/Container.h"

/// Boosters are new to the player on four levels, `firstBoosters` of OpeningSettings: each comes when it is of use, and
/// the next one when the last has been tried.
void BindFirstBoosters(Container& container);
