#pragma once
#include "engine/compose/Container.h"

/// Offers the kind of field that is made of blocks of cubes: FieldKind.
void BindCubeField(Container& container);
