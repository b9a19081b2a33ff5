#pragma once
#include "engine/compose/Container.h"
#include "engine/scene/Component.h"

class SavingFailedPopupReferenceHolder final : public Component {};

/// Tells the player, once, that progress can't be saved: there is no room, or no folder.
void BindSavingFailedPopup(Container& container);
