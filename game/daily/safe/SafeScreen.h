#pragma once
#include "engine/compose/Container.h"
#include "game/basics/ui/Screen.h"

/// What has been saved up, for sale from the first mark on. Only the button on the display opens it.
class SafeScreenEventsController : public Screen {};
void BindSafeScreenEventsController(Container& container);
