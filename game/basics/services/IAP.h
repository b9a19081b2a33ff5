#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/basics/core/BoosterType.h"
#include "game/basics/services/IAPProduct.h"

struct LocalizedPrice {
  int cents = 0;
  std::string isoCurrencyCode;
  std::string text;  // as the player reads it: $4.99
};

/// The store in which players pay with money. To sell something there, give a PriceButton a Price::Money.
class IAP {
 public:
  virtual ~IAP() = default;

  /// The store answers prices, purchases and what the player owns. Nothing is owned before: look again when it opens.
  virtual bool Available() const = 0;
  Event<bool> OnAvailabilityChanged;

  Event<> OnInteractionStarted;  // the store is busy: the game must not be touched meanwhile
  Event<> OnInteractionEnded;
  Event<IAPProduct> OnProductPurchased;  // after its content has been given

  /// Nothing until the store is available.
  virtual std::optional<LocalizedPrice> FindPrice(IAPProduct product) const = 0;
  /// What a price tag says: the usual price until then.
  virtual std::string PriceText(IAPProduct product) const = 0;
  /// `answer` is told whether the player has paid; it gives what was bought.
  virtual void BuyProduct(IAPProduct product, IAPProductCartType soldAt, std::function<void(bool)> answer) = 0;

  virtual bool IsPurchased(IAPProduct product) const = 0;
  /// One of the products that remove interstitials and banners.
  virtual bool NoAdsBought() const = 0;
  Event<> OnNoAdsBought;
  /// For good, by whichever product.
  virtual bool IsPurchased(BoosterType booster) const = 0;
  /// Of a product that makes boosters permanent: there is no use in selling it, since the player has them already, by
  /// whichever product. False for all other products.
  virtual bool IsBoosterProductOwned(IAPProduct product) const = 0;
};
void BindIAP(Container& container);

namespace IAPExtensions {

/// "4.99", "4.50"; whole amounts without decimals.
std::string ToBeautifulNumber(std::int64_t cents);
/// "4.99 USD", as offers write it.
std::string PriceWithCode(const LocalizedPrice& price);
/// What an offer cost "before": its price is so many hundredths of that. Halves of a cent go to the even one.
std::string OldPrice(const LocalizedPrice& price, int hundredths);

}  // namespace IAPExtensions
