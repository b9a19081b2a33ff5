#pragma once
#include "engine/compose/Container.h"

/// Offers the kind of field on which dunes are sucked away: FieldKind.
void BindSandField(Container& container);
