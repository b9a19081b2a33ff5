#pragma once
#include "engine/content/Fields.h"
#include "engine/ui/Graphics.h"
#include "game/basics/services/IAP.h"

/// What something in the shop cost before, or its parts cost one by one: template shop/oldPrice.
class OldPriceText final : public Component {
 public:
  explicit OldPriceText(Lazy<IAP> store) : store_(store) {}

  int hundredths = 100;  // of it are the price now
  FIELDS(hundredths)
  RULES(hundredths > 0, hundredths <= 100)

  void Show(IAPProduct product) {
    if (const auto price = store_->FindPrice(product)) {
      Object().Get<Label>()->SetText(IAPExtensions::OldPrice(*price, hundredths));
    }
  }

 private:
  Lazy<IAP> store_;
};
