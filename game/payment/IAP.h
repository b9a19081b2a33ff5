#pragma once
#include <functional>
#include <optional>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/payment/IAPProduct.h"

/// The store in which players pay with money. To sell something there, give a PriceButton a Price::Money.
class IAP {
 public:
  virtual ~IAP() = default;
  Event<> OnInteractionStarted;  // the store is busy: the game must not be touched meanwhile
  Event<> OnInteractionEnded;
  Event<IAPProduct> OnProductPurchased;  // after its content has been given

  /// As the player reads it, in their currency. Nothing until the store has opened.
  virtual std::optional<std::string> FindPrice(IAPProduct product) const = 0;
  virtual bool IsPurchased(IAPProduct product) const = 0;
  /// `answer` is told whether the player has paid; it gives what was bought.
  virtual void BuyProduct(IAPProduct product, IAPProductCartType soldAt, std::function<void(bool)> answer) = 0;
};
/// There is no store yet: it stays closed.
void BindIAP(Container& container);
