#include "game/market/shop/CoinPacks.h"

#include "game/basics/core/TextExtensions.h"

void ShopCoinPackItem::OnEnable() {
  for (const ShopCoinPackSettings::Pack& pack : settings_->settings) {
    if (pack.packCoinsType != type) continue;
    const float coins = upgrades_->CalculateAllUpgradesIncomeOnLevel(pack.upgradeCount);
    coinsText->SetText(TextExtensions::SuperShortKmbMaker(coins));
    buyButton->Sell(Price::Gems(pack.gemsPrice), [this, coins] { Give(coins); });
    buyButton->SetSoldOut(coins <= 0);  // every line is at its end
  }
}

void ShopCoinPackItem::Give(float coins) {
  wallet_->IncreaseMoney(coins);
  constexpr FlightObjectCountType icons[] = {FlightObjectCountType::Small, FlightObjectCountType::Medium,
                                             FlightObjectCountType::Big};
  flights_->CoinFlyFrom(Object(), icons[static_cast<int>(type)]);
  analytics_->Log(GameEvents::PackCoinsPurchased, place, type);
}
