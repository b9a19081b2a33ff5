#pragma once
#include "engine/compose/Container.h"

/// The offer of fuel for good, behind the plus of the fuel gauge.
class InfiniteFuelSpecialOfferEventsController {
 public:
  virtual ~InfiniteFuelSpecialOfferEventsController() = default;
  virtual void DisablePlusButton() = 0;
  virtual void TryEnablePlusBtn() = 0;
  /// Every third time is a good moment for the offer.
  virtual void Refueled() = 0;
};
/// Nothing is for sale yet: the plus looks and presses right, and refuellings are counted.
void BindInfiniteFuelSpecialOffer(Container& container);
