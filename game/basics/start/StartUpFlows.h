#pragma once
#include "engine/compose/Container.h"

/// The steps of the start but the one for consent: each waits at most five seconds for a service that is silent.
void BindStartUpFlows(Container& container);
