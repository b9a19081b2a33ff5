#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Answer.h"

/// The store of the platform: it takes the player's money.
///
/// It may answer late, more than once, or only after the game has been started again. So each purchase stays open until
/// the game confirms that it has given and saved what was bought.
class StoreFront {
 public:
  virtual ~StoreFront() = default;

  /// True when the store can be used. All below is asked only after that.
  virtual Answer<bool> Open() = 0;

  struct Price {
    std::int64_t cents = 0;  // hundredths of the currency
    std::string isoCurrencyCode;
    std::string text;  // as the player's country writes it
  };
  virtual std::optional<Price> FindPrice(std::string_view productId) const = 0;

  struct Purchase {
    std::string order;                          // as the game named it
    std::string transactionId;                  // empty when the player has not paid
    std::string failureReason, failureMessage;  // why not
  };
  /// Asks the player.
  virtual void Buy(std::string_view productId, std::string_view order, std::function<void(const Purchase&)> answer) = 0;
  /// Paid, and not yet confirmed.
  virtual std::vector<Purchase> OpenPurchases() const = 0;
  virtual void Confirm(std::string_view transactionId) = 0;

  virtual bool Owns(std::string_view productId) const = 0;
};
