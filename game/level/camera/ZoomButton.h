#pragma once
#include "engine/compose/Container.h"

/// The display's button that steps through the camera's heights; only off the island.
void BindZoomButton(Container& container);
