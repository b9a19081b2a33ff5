#pragma once
#include "engine/compose/Container.h"

/// Keeps one ad of each kind loaded for the whole run: asks again after 1, 2, 4 ... 64 seconds, and at once when the
/// network comes back.
void BindAdLoader(Container& container);
