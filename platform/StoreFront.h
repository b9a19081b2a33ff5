#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Answer.h"

/// The store of the platform: it takes the player's money.
class StoreFront {
 public:
  virtual ~StoreFront() = default;

  /// True when the store can be used.
  virtual Answer<bool> Open() = 0;

  struct Purchase {
    std::string transactionId;                  // empty when the player has not paid
    std::string failureReason, failureMessage;  // why not
  };
  /// Asks the player. Whoever gets the answer gives the product in the same moment.
  virtual void Buy(std::string_view productId, std::function<void(const Purchase&)> answer) = 0;
  virtual bool Owns(std::string_view productId) const = 0;
};
