#pragma once
#include "engine/compose/Container.h"

/// Passes the application's pauses on to every ISingletonPausable of the project, in binding order.
void BindSingletonPausing(Container& container);

/// Passes pauses and changes of focus on to the services of a scene, from its second frame on.
void BindGamePausing(Container& container);
