#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "game/basics/ui/Screen.h"

/// On the display over the level: opens the shop.
class ShopButton final : public Component {
 public:
  Ref<Button> button;
  FIELDS(button)
};

class ShopScreenReferenceHolder final : public Component {
 public:
  Ref<ScrollView> scrollRect;
  TemplateName list;  // of the shelves, which are there while the shop is open
  FIELDS(scrollRect, list)
};

/// All that can be bought, in one long list. What stands there sells by itself.
class ShopScreenEventsController : public Screen {
 public:
  /// Once no other screen is open.
  virtual void ShowInTurn() = 0;
};
void BindShopScreenEventsController(Container& container);
