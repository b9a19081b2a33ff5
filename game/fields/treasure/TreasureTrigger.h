#pragma once
#include "game/basics/core/CallbacksComponent.h"

/// Something to drive through or to touch.
class TreasureTrigger final : public CallbacksComponent {};
