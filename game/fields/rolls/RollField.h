#pragma once
#include "engine/compose/Container.h"

/// Offers the kind of field that is covered with a skin: FieldKind.
void BindRollField(Container& container);
