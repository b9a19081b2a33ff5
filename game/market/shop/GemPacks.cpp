#include "game/market/shop/GemPacks.h"

#include <algorithm>
#include <stdexcept>

#include "game/basics/ui/CounterWait.h"
#include "game/basics/ui/FlightManager.h"

const GemsIAPSettings::Pack& GemsIAPSettings::Find(IAPProduct product) const {
  const auto found =
      std::find_if(packs.begin(), packs.end(), [&](const Pack& pack) { return pack.product == product; });
  if (found == packs.end()) throw std::out_of_range("This product is no pack of gems");
  return *found;
}

namespace {

class GemPacksImpl final : public GemPacks {
 public:
  GemPacksImpl(GemsIAPSettings& settings, CounterWait& wallet, FlightManager& flights)
      : settings_(settings), wallet_(wallet), flights_(flights) {}

  void Sell(ProductHolder& cell, IAPProduct product) override {
    const GemsIAPSettings::Pack& pack = settings_.Find(product);
    cell.icon->SetSprite(pack.icon.name);
    cell.count->SetText("+" + std::to_string(pack.count));
    cell.buttonBuy->Sell(Price::Money(product, IAPProductCartType::ShopScreen), [this, &cell, count = pack.count] {
      wallet_.IncreaseDiamonds(static_cast<float>(count));
      flights_.Fly(FlightObjectType::Diamonds, cell.icon->Object(), count / 10 + 10);
    });
  }

 private:
  GemsIAPSettings& settings_;
  CounterWait& wallet_;
  FlightManager& flights_;
};

}  // namespace

void BindGemPacks(Container& container) {
  container.Single<GemPacksImpl>().As<GemPacks>();
}
