#pragma once
#include "engine/compose/Container.h"

/// Looks after the collectables that lie about, on the ground or on what stands there: a save knows where each one is,
/// and those that have come to rest on the ground stay there without costing anything until a blade gathers them.
void BindGroundColliderHandler(Container& container);
