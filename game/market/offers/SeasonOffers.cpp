#include "game/market/offers/SeasonOffers.h"

#include "game/basics/core/Openings.h"
#include "game/basics/core/Player.h"
#include "game/level/travel/LevelProgressController.h"
#include "game/market/offers/OfferProperties.h"
#include "game/market/offers/OfferSettings.h"
#include "game/wardrobe/carshop/CarShopBodyDatabase.h"

namespace {

class CarsSpecialOfferScreenControllerImpl final : public CarsSpecialOfferScreenController, public Initializable {
 public:
  CarsSpecialOfferScreenControllerImpl(OfferServices& services, CarShopBodyDatabase& bodies,
                                       LevelProgressController& progress, AudioHandler& audio,
                                       OfferProperties& properties, OfferSettings& settings)
      : CarsSpecialOfferScreenController(services, {"screens/carsOffer"}),
        bodies_(bodies),
        progress_(progress),
        audio_(audio),
        properties_(properties),
        settings_(settings) {}

  void Initialize() override {
    subscriptions_.On(progress_.OnNextLevelActivated, [this] {
      properties_.IsCarsOfferDue.Set(services_.player.LevelIndex() + 1 >= services_.openings.offers);
      ShowUnasked();
    });
    if (properties_.IsCarsOfferDue()) ShowUnasked();
  }

 private:
  static constexpr IAPProduct Product = IAPProduct::SpecialOfferCars;
  static constexpr std::size_t Count = 3;  // as the text GetThreeCars says

  std::optional<OfferGoods> Goods() override {
    std::vector<int> bodies = AvailableBodies();
    if (services_.store.IsPurchased(Product) || bodies.size() < Count) return std::nullopt;
    return OfferGoods{.product = Product, .bodies = std::move(bodies)};
  }
  void OnOpen(OfferReferenceHolder&) override {
    properties_.IsCarsOfferDue.Set(false);
    audio_.PlayOneShot(ClipName::CarShownClip, 0.5f);
    services_.analytics.Log(GameEvents::CarsSpecialOfferScreenShown);
  }
  void OnClosed() override { services_.analytics.Log(GameEvents::CarsSpecialOfferScreenClosed); }

  /// The finest first, then VIP ones, then the others.
  std::vector<int> AvailableBodies() {
    std::vector<int> found;
    const auto add = [&](int index) {
      const bool isNew = !bodies_.At(index).isBought && std::find(found.begin(), found.end(), index) == found.end();
      if (isNew && found.size() < Count) found.push_back(index);
    };
    for (const int index : settings_.finestVehicles) add(index);
    for (const CarPartCostType type : {CarPartCostType::Vip, CarPartCostType::Standard}) {
      for (int index = 0; index < static_cast<int>(bodies_.Data().carShopBodyInfos.size()); ++index) {
        if (bodies_.At(index).costType == type && !bodies_.At(index).Free) add(index);
      }
    }
    return found;
  }

  CarShopBodyDatabase& bodies_;
  LevelProgressController& progress_;
  AudioHandler& audio_;
  OfferProperties& properties_;
  OfferSettings& settings_;
  Subscriptions subscriptions_;
};

class ChristmasSpecialOfferScreenControllerImpl final : public ChristmasSpecialOfferScreenController {
 public:
  ChristmasSpecialOfferScreenControllerImpl(OfferServices& services, OfferSettings& settings)
      : ChristmasSpecialOfferScreenController(services, {"screens/christmasOffer"}), settings_(settings) {}

 private:
  static constexpr IAPProduct Product = IAPProduct::SpecialOfferChristmas;

  std::optional<OfferGoods> Goods() override {
    if (services_.store.IsPurchased(Product)) return std::nullopt;
    ::Goods clothes;
    for (const std::string& item : settings_.christmasClothes) clothes.push_back(Good::Figure(item));
    return OfferGoods{.product = Product, .bodies = {settings_.christmasVehicle}, .others = std::move(clothes)};
  }
  void OnOpen(OfferReferenceHolder&) override { services_.analytics.Log(GameEvents::ChristmasSpecialOfferScreenShown); }
  void OnClosed() override { services_.analytics.Log(GameEvents::ChristmasSpecialOfferScreenClosed); }

  OfferSettings& settings_;
};

}  // namespace

void BindCarsSpecialOffer(Container& container) {
  container.Single<CarsSpecialOfferScreenControllerImpl>().As<CarsSpecialOfferScreenController>();
}
void BindChristmasSpecialOffer(Container& container) {
  container.Single<ChristmasSpecialOfferScreenControllerImpl>().As<ChristmasSpecialOfferScreenController>();
}
