#pragma once
#include "game/field/DryWalls.h"
#include "game/rolls/SlicingTerrainController.h"

/// What still stands of each skin. Cells lie within what is left, so that a lane keeps its full width.
std::vector<StandingCells> FindStanding(const SlicingTerrainController& skins);
