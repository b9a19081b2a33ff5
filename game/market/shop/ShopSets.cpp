#include "game/market/shop/ShopSets.h"

#include <algorithm>
#include <stdexcept>

#include "game/basics/ui/FlightManager.h"

const ShopSetsInfo::Set& ShopSetsInfo::Find(IAPProduct product) const {
  const auto found = std::find_if(sets.begin(), sets.end(), [&](const Set& set) { return set.product == product; });
  if (found == sets.end()) throw std::out_of_range("This product holds neither gems nor tickets");
  return *found;
}

namespace {

class ShopSetsImpl final : public ShopSets {
 public:
  ShopSetsImpl(ShopSetsInfo& info, FlightManager& flights) : info_(info), flights_(flights) {}

  const ShopSetsInfo::Set& Find(IAPProduct product) const override { return info_.Find(product); }
  Grant GoodsOf(IAPProduct product, const Component& cell, std::function<void()> shown) override {
    const ShopSetsInfo::Set& set = info_.Find(product);
    Goods goods;
    if (set.ticketCount > 0) goods.push_back(Good::Tickets(set.ticketCount));
    if (set.gemsCount > 0) goods.push_back(Good::Gems(set.gemsCount));
    return {std::move(goods), [this, &set, place = Ref<SceneObject>(cell.Object()), shown = std::move(shown)] {
              if (!place) return;
              Fly(FlightObjectType::Tickets, *place, set.ticketCount);
              Fly(FlightObjectType::Diamonds, *place, set.gemsCount);
              if (shown) shown();
            }};
  }

 private:
  void Fly(FlightObjectType type, SceneObject& place, int count) {
    if (count > 0) flights_.Fly(type, place, count / 10 + 10);
  }

  ShopSetsInfo& info_;
  FlightManager& flights_;
};

}  // namespace

void ProductHolder::OnWake() {
  const ShopSetsInfo::Set& set = sets_->Find(product);
  const std::string tickets = std::to_string(set.ticketCount);
  count->SetText(set.gemsCount == 0 ? tickets : (ticketsCount ? "" : "+") + std::to_string(set.gemsCount));
  if (ticketsCount) ticketsCount->SetText(tickets);
  buttonBuy->Sell(Price::Money(product, soldAt), sets_->GoodsOf(product, *this, [this] { OnBought.Raise(); }));
}

void BindShopSets(Container& container) {
  container.Single<ShopSetsImpl>().As<ShopSets>();
}
