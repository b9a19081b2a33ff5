#pragma once
#include "game/core/CallbacksComponent.h"

/// The sphere round the vehicle that gathers whatever lies in it. Its object is switched on while a booster lends it.
class MagnetCollider final : public CallbacksComponent {};
