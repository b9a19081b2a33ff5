#pragma once
#include "game/level/ground/UpgradeController.h"

/// What a level of a line costs: `level` counts from 1, and the first one that can be bought is 2. Single precision
/// throughout, rounded halves to even.
float UpgradePrice(UpgradeType type, int level);
