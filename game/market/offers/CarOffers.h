#pragma once
#include "game/market/offers/Offer.h"

/// Coins, gems, a vehicle and full speed for good.
class SpecialOfferEventsController : public Offer {
 protected:
  using Offer::Offer;
};
void BindSpecialOffer(Container& container);

/// Coins, gems, a vehicle and all boosters for good.
class MaxUpgradeBoosterSpecialOfferEventsController : public Offer {
 protected:
  using Offer::Offer;
};
void BindMaxUpgradeOffer(Container& container);

/// A vehicle, two parts for it and four boosters for good. It stands for an hour from its opening; so long a button on
/// the display leads back to it. It also comes after anything else that was bought.
class AllBoostersSpecialOfferEventsController : public Offer {
 protected:
  using Offer::Offer;
};
void BindAllBoostersOffer(Container& container);

/// Opens one of the first two on each level but the first: the special one until it is bought, then both in turns.
void BindSpecialOfferSwitcher(Container& container);
