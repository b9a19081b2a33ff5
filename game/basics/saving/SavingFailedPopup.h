#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Graphics.h"

class SavingFailedPopupReferenceHolder final : public Component {
 public:
  Ref<Label> title, text;
  FIELDS(title, text)
};

/// Tells the player, once, that progress can't be saved (there is no room, or no folder), or that it is lost.
void BindSavingFailedPopup(Container& container);
