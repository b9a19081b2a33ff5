#pragma once
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"

/// On the display over the level: opens the character shop.
class CharacterShopButton final : public Component {
 public:
  Ref<Button> button;
  Ref<SceneObject> badge;  // until the shop has been seen
  FIELDS(button, badge)
};
