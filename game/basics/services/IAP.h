#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/basics/core/BoosterType.h"
#include "game/basics/services/Goods.h"
#include "game/basics/services/IAPProduct.h"

struct LocalizedPrice {
  std::int64_t cents = 0;  // hundredths of the currency
  std::string isoCurrencyCode;
  std::string text;  // as the player reads it: $4.99
};

/// The store in which players pay with money. To sell something there, give a PriceButton a Price::Money.
class IAP {
 public:
  virtual ~IAP() = default;

  /// The store answers prices and purchases. Until then the player owns what was owned last time.
  virtual bool Available() const = 0;
  /// Also tells once when the store can't be reached. What the player owns may have changed: look again.
  Event<bool> OnAvailabilityChanged;

  Event<> OnInteractionStarted;  // the store is busy: the game must not be touched meanwhile
  Event<> OnInteractionEnded;
  Event<IAPProduct> OnProductPurchased;  // after its content has been given

  /// Nothing until the store is available.
  virtual std::optional<LocalizedPrice> FindPrice(IAPProduct product) const = 0;
  /// The same, and the usual price until then.
  virtual LocalizedPrice PriceOf(IAPProduct product) const = 0;

  /// `goods` belong to the player once they are paid, however late the store says so. `answer` is told whether that has
  /// happened by now.
  virtual void BuyProduct(IAPProduct product, IAPProductCartType soldAt, Goods goods,
                          std::function<void(bool)> answer) = 0;
  /// For Payment, which knows who gives what in this scene: gives all that is paid. `give` takes out what it has given;
  /// the rest waits for a scene that can.
  virtual void HandOver(const std::function<void(Goods&)>& give) = 0;
  Event<> OnPaid;  // there is something to hand over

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
