#pragma once
#include <vector>

#include "engine/content/Fields.h"
#include "game/basics/payment/CounterWait.h"
#include "game/basics/payment/PriceButton.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/basics/ui/FlightManager.h"
#include "game/level/ground/UpgradeController.h"

enum class PackCoinsType { Little, Middle, Big };
enum class PackCoinsPurchasedPlace { Shop, QuickPurchasePopup };

/// Packs of coins: settings/coinPacks.xml.
struct ShopCoinPackSettings {
  struct Pack {
    PackCoinsType packCoinsType{};
    int gemsPrice = 0;
    int upgradeCount = 0;  // of every line that can be upgraded: the pack pays the next so many
    FIELDS(packCoinsType, gemsPrice, upgradeCount)
    RULES(gemsPrice > 0, upgradeCount > 0, upgradeCount <= 100)  // the prices of more would take long to add up
  };
  std::vector<Pack> settings;
  FIELDS(settings)
  RULES(AreInOrderOf<PackCoinsType>(settings, &Pack::packCoinsType))
};

/// A cell that sells coins for gems. What it holds grows with the player, and is fixed whenever its screen opens.
class ShopCoinPackItem final : public Component {
 public:
  ShopCoinPackItem(Lazy<ShopCoinPackSettings> settings, Lazy<AllUpgradesHolder> upgrades, Lazy<CounterWait> wallet,
                   Lazy<FlightManager> flights, Lazy<PelloramAnalytics> analytics)
      : settings_(settings), upgrades_(upgrades), wallet_(wallet), flights_(flights), analytics_(analytics) {}

  PackCoinsType type{};
  PackCoinsPurchasedPlace place{};
  Ref<Label> coinsText;
  Ref<PriceButton> buyButton;
  FIELDS(type, place, coinsText, buyButton)

  void OnEnable() override;

 private:
  void Give(float coins);

  Lazy<ShopCoinPackSettings> settings_;
  Lazy<AllUpgradesHolder> upgrades_;
  Lazy<CounterWait> wallet_;
  Lazy<FlightManager> flights_;
  Lazy<PelloramAnalytics> analytics_;
};
