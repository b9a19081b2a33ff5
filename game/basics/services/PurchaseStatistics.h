#pragma once
#include <string>
#include <vector>

#include "engine/compose/Container.h"

/// What the player has spent in one currency.
struct IAPPurchase {
  std::string isoCurrencyCode;
  double accumulatedLocalizedPrice = 0;
  int count = 0;
};

/// All purchases since the installation, one entry a currency in the order of their first ones.
class IAPPurchaseStatistics {
 public:
  virtual ~IAPPurchaseStatistics() = default;
  /// As it is stored: {"iapPurchases":[...]}
  virtual std::string IAPPurchasesRaw() const = 0;
  virtual std::vector<IAPPurchase> IAPPurchases() const = 0;
  virtual void Add(const std::string& isoCurrencyCode, std::int64_t cents) = 0;
};
void BindIAPPurchaseStatistics(Container& container);
