#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "game/basics/ui/Screen.h"
#include "game/market/shop/GemPacks.h"

class QuickPurchaseScreenReferenceHolder final : public Component {
 public:
  Ref<ProductHolder> bigPack, superPack;
  FIELDS(bigPack, superPack)
};

/// Two packs of gems, sold wherever the player lacks some. A PriceButton opens it by itself, and so does the plus of
/// the gem counter; anything else calls Show, also from another popup, over which it then stands.
class QuickPurchaseScreenEventController : public Screen {
 public:
  virtual void Show() = 0;
};
void BindQuickPurchaseScreenEventController(Container& container);
