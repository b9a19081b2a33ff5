#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"

/// The sheet of the local store.
class StoreSheet final : public Component {
 public:
  Ref<Label> titleText, priceText;
  Ref<Button> buyButton, cancelButton;
  FIELDS(titleText, priceText, buyButton, cancelButton)
};

/// A store that asks the player on a sheet of the game's own and charges nothing. It keeps its own record of what was
/// bought, beside the saved games.
void BindLocalStore(Container& container);
