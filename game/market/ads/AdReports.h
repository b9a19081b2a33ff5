#pragma once
#include "engine/compose/Container.h"

/// Tells the game's makers which ads were shown, and what each has paid.
void BindAdReports(Container& container);
