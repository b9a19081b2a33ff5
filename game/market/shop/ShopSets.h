#pragma once
#include <vector>

#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Graphics.h"
#include "game/basics/payment/PriceButton.h"

/// The gems and tickets that the store sells: settings/shopSets.xml.
struct ShopSetsInfo {
  struct Set {
    IAPProduct product{};
    int gemsCount = 0, ticketCount = 0;
    FIELDS(product, gemsCount, ticketCount)
    RULES(gemsCount + ticketCount > 0)
  };
  std::vector<Set> sets;
  FIELDS(sets)
  RULES(HasRowsFor(sets, &Set::product,
                   {IAPProduct::BasicGemsPack, IAPProduct::BigGemsPack, IAPProduct::HugeGemsPack,
                    IAPProduct::SuperGemsPack, IAPProduct::MegaGemsPack, IAPProduct::UltimateGemsPack,
                    IAPProduct::LittleTicketPack, IAPProduct::MiddleTicketPack, IAPProduct::BigTicketPack,
                    IAPProduct::LittleSet, IAPProduct::MiddleSet, IAPProduct::BigSet, IAPProduct::SpecialOfferTickets,
                    IAPProduct::NoAdsBundlePermanent}))

  /// Throws std::out_of_range for what holds neither.
  const Set& Find(IAPProduct product) const;
};

/// Sells them.
class ShopSets {
 public:
  virtual ~ShopSets() = default;
  virtual const ShopSetsInfo::Set& Find(IAPProduct product) const = 0;
  /// What such a product holds. Gems and tickets fly out of `cell`, if it is still there, and then `shown` runs.
  virtual Grant GoodsOf(IAPProduct product, const Component& cell, std::function<void()> shown = nullptr) = 0;
};
void BindShopSets(Container& container);

/// A cell that sells gems, tickets or both, by itself:
///
///   <use template="shop/card" name="Basic"><ProductHolder product="BasicGemsPack"/></use>
class ProductHolder final : public Component {
 public:
  explicit ProductHolder(Lazy<ShopSets> sets) : sets_(sets) {}

  IAPProduct product{};
  IAPProductCartType soldAt = IAPProductCartType::ShopScreen;
  Ref<Label> count;                 // of the gems, or of the tickets where there are none
  OptionalRef<Label> ticketsCount;  // beside the gems
  Ref<PriceButton> buttonBuy;
  FIELDS(product, soldAt, count, ticketsCount, buttonBuy)

  Event<> OnBought;
  void OnWake() override;

 private:
  Lazy<ShopSets> sets_;
};
