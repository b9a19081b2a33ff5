#pragma once
#include "engine/compose/Container.h"

/// Asks for a rating, once, when the player has sold a whole load for the first time.
void BindRateUsShow(Container& container);
