#pragma once
#include "game/market/offers/Offer.h"
#include "game/market/shop/OldPriceText.h"
#include "game/market/shop/ShopSets.h"

/// The offer of all boosters as the shop shows it, above all shelves.
class AllBoostersSpecialOfferMiniReferenceHolder final : public Component {
 public:
  Ref<CarLook> car;
  Ref<OldPriceText> oldPrice;
  Ref<PriceButton> getButton;
  FIELDS(car, oldPrice, getButton)
};
/// Shows it while the offer's hour runs.
void BindAllBoosterSpecialOfferPanel(Container& container);

/// Tickets, gems and no more forced ads.
class NoAdsBundleHolder final : public Component {
 public:
  Ref<ProductHolder> goods;
  Ref<OldPriceText> oldPrice;
  FIELDS(goods, oldPrice)
};
/// Shows them until the player has peace from ads.
void BindNoAdsShopBundle(Container& container);
