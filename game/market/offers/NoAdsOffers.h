#pragma once
#include "game/market/offers/Offer.h"

/// Tickets, a vehicle and no more forced ads.
class NoAdsBundleSpecialOfferEventsController : public Offer {
 protected:
  using Offer::Offer;
};
void BindNoAdsBundleSpecialOffer(Container& container);

/// No more forced ads, and nothing else: cheaper from some level on.
class NoAdsBigSaleOfferController : public Offer {
 protected:
  using Offer::Offer;
};
void BindNoAdsBigSaleOffer(Container& container);

/// Lets both come after some of the interstitials that the player sees.
void BindNoAdsBundleShowManager(Container& container);

/// Tickets, gems and no more forced ads. The shop sells the same; nothing opens this window yet.
class NoAdsBundleScreenEventController : public Offer {
 protected:
  using Offer::Offer;
};
void BindNoAdsBundleScreen(Container& container);
