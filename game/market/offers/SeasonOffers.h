#pragma once
#include "game/market/offers/Offer.h"

/// Three vehicles at once, for who has finished a level. The map opens right after that, so mostly they come on the
/// next island.
class CarsSpecialOfferScreenController : public Offer {
 protected:
  using Offer::Offer;
};
void BindCarsSpecialOffer(Container& container);

/// A sleigh and clothes for the feast. Whatever says that it is time for it calls ShowUnasked.
class ChristmasSpecialOfferScreenController : public Offer {
 protected:
  using Offer::Offer;
};
void BindChristmasSpecialOffer(Container& container);
