#include "game/market/shop/OldPriceText.h"

void OldPriceText::Show(IAPProduct product) {
  const bool isCheaper = hundredths < 100;
  Object().SetActive(isCheaper);
  if (saving) saving->SetActive(isCheaper);
  if (percent) percent->SetText(fmt::format("{}%", 100 - hundredths));
  subscriptions_.Clear();
  subscriptions_.On(store_->OnAvailabilityChanged, [this, product] { Write(product); });
  Write(product);
}

void OldPriceText::Write(IAPProduct product) {
  const std::optional<LocalizedPrice> price = store_->FindPrice(product);
  if (price) Object().Get<Label>()->SetText(IAPExtensions::OldPrice(*price, hundredths));
}
