#pragma once
#include "engine/compose/Container.h"

/// Offers the kind of field that is made of plates: FieldKind.
void BindScrapingMechanicController(Container& container);
