#pragma once
#include "engine/compose/Container.h"

/// There is nobody to advertise: a card of the game's own runs for some seconds, and nobody pays for it.
void BindLocalAds(Container& container);
