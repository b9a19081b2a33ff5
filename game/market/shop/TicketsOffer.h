#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "game/basics/ui/Screen.h"
#include "game/market/shop/ShopSets.h"

class TicketSpecialOfferReferenceHolder final : public Component {
 public:
  Ref<ProductHolder> goods;
  FIELDS(goods)
};

/// Offers tickets and gems to whoever has just spent the last ticket, in the main scene and in bonus worlds alike. It
/// comes by itself, in its turn: whoever opens another screen or goes elsewhere needn't hold it back.
class TicketSpecialOffer : public Screen {
 public:
  /// The moment is good for it. It comes once nothing else goes on, unless the player has tickets by then.
  virtual void Offer() = 0;
};
void BindTicketSpecialOffer(Container& container);
