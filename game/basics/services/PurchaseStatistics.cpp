#include "game/basics/services/PurchaseStatistics.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/Log.h"
#include "game/basics/core/KeyValueStore.h"

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(IAPPurchase, isoCurrencyCode, accumulatedLocalizedPrice, count)

namespace {

constexpr std::string_view Key = "iap_purchases_statistics";
constexpr std::string_view DamagedKey = "iap_purchases_statistics.damaged";

class IAPPurchaseStatisticsImpl final : public IAPPurchaseStatistics {
 public:
  explicit IAPPurchaseStatisticsImpl(KeyValueStore& store) : store_(store) {}

  std::string IAPPurchasesRaw() const override { return store_.GetText(Key, R"({"iapPurchases":[]})"); }

  std::vector<IAPPurchase> IAPPurchases() const override {
    try {
      return nlohmann::json::parse(IAPPurchasesRaw()).at("iapPurchases").get<std::vector<IAPPurchase>>();
    } catch (const std::exception& error) {
      LogError("The purchases so far cannot be read and are counted anew: {}", error.what());
      store_.SetText(DamagedKey, store_.GetText(Key));
      store_.Delete(Key);
      return {};
    }
  }

  void Add(const std::string& isoCurrencyCode, std::int64_t cents) override {
    std::vector<IAPPurchase> purchases = IAPPurchases();
    auto entry = std::find_if(purchases.begin(), purchases.end(),
                              [&](const auto& known) { return known.isoCurrencyCode == isoCurrencyCode; });
    if (entry == purchases.end()) entry = purchases.insert(entry, {isoCurrencyCode, 0, 0});
    entry->accumulatedLocalizedPrice += static_cast<double>(cents) / 100;
    ++entry->count;
    nlohmann::json stored;
    stored["iapPurchases"] = purchases;
    store_.SetText(Key, stored.dump());
  }

 private:
  KeyValueStore& store_;
};

}  // namespace

void BindIAPPurchaseStatistics(Container& container) {
  container.Single<IAPPurchaseStatisticsImpl>().As<IAPPurchaseStatistics>();
}
