#pragma once
#include "engine/compose/Container.h"

/// A start for development: on the level that was asked for, before anything has looked.
void BindChosenLevel(Container& container);
