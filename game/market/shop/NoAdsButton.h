#pragma once
#include "game/market/shop/PromoButtons.h"

class NoAdsHolder final : public Component {
 public:
  Ref<IAPButtonAnimation> promo;
  Ref<SceneObject> sale;  // a badge
  FIELDS(promo, sale)
};

/// After an ad that nobody asked for, the display offers to be rid of them.
void BindNoAdsEventsController(Container& container);
