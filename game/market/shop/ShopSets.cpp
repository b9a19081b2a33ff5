#include "game/market/shop/ShopSets.h"

#include <algorithm>
#include <stdexcept>

#include "game/basics/payment/CounterWait.h"
#include "game/basics/ui/FlightManager.h"

const ShopSetsInfo::Set& ShopSetsInfo::Find(IAPProduct product) const {
  const auto found = std::find_if(sets.begin(), sets.end(), [&](const Set& set) { return set.product == product; });
  if (found == sets.end()) throw std::out_of_range("This product holds neither gems nor tickets");
  return *found;
}

namespace {

class ShopSetsImpl final : public ShopSets {
 public:
  ShopSetsImpl(ShopSetsInfo& info, CounterWait& wallet, FlightManager& flights)
      : info_(info), wallet_(wallet), flights_(flights) {}

  const ShopSetsInfo::Set& Find(IAPProduct product) const override { return info_.Find(product); }
  void Give(IAPProduct product, SceneObject* cell) override {
    const ShopSetsInfo::Set& set = info_.Find(product);
    if (set.ticketCount > 0) {
      wallet_.IncreaseTickets(static_cast<float>(set.ticketCount));
      if (cell) flights_.Fly(FlightObjectType::Tickets, *cell, Icons(set.ticketCount));
    }
    if (set.gemsCount > 0) {
      wallet_.IncreaseDiamonds(static_cast<float>(set.gemsCount));
      if (cell) flights_.Fly(FlightObjectType::Diamonds, *cell, Icons(set.gemsCount));
    }
  }

 private:
  static int Icons(int count) { return count / 10 + 10; }

  ShopSetsInfo& info_;
  CounterWait& wallet_;
  FlightManager& flights_;
};

}  // namespace

void ProductHolder::OnWake() {
  const ShopSetsInfo::Set& set = sets_->Find(product);
  const std::string tickets = std::to_string(set.ticketCount);
  count->SetText(set.gemsCount == 0 ? tickets : (ticketsCount ? "" : "+") + std::to_string(set.gemsCount));
  if (ticketsCount) ticketsCount->SetText(tickets);
  // Paid is paid, even if the screen goes before the store answers.
  buttonBuy->Sell(Price::Money(product, soldAt), [&sets = *sets_, product = product, cell = Ref<ProductHolder>(this)] {
    sets.Give(product, cell ? &cell->Object() : nullptr);
    if (cell) cell->OnBought.Raise();
  });
}

void BindShopSets(Container& container) {
  container.Single<ShopSetsImpl>().As<ShopSets>();
}
