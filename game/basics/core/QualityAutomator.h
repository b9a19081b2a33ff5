#pragma once
#include "engine/compose/Container.h"

/// Raises the quality of the pictures while they come fast and lowers it while they come slowly.
void BindQualityAutomator(Container& container);
