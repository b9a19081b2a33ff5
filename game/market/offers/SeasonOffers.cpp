#include "game/market/offers/SeasonOffers.h"

#include "game/basics/core/Player.h"
#include "game/level/travel/LevelProgressController.h"
#include "game/market/offers/OfferProperties.h"
#include "game/wardrobe/carshop/CarShopBodyDatabase.h"

namespace {

class CarsSpecialOfferScreenControllerImpl final : public CarsSpecialOfferScreenController, public Initializable {
 public:
  CarsSpecialOfferScreenControllerImpl(OfferServices& services, CarShopBodyDatabase& bodies,
                                       LevelProgressController& progress, AudioHandler& audio,
                                       OfferProperties& properties)
      : CarsSpecialOfferScreenController(services, {"screens/carsOffer"}),
        bodies_(bodies),
        progress_(progress),
        audio_(audio),
        properties_(properties) {}

  void Initialize() override {
    subscriptions_.On(progress_.OnNextLevelActivated, [this] {
      properties_.IsCarsOfferDue.Set(services_.player.LevelIndex() > 0);
      ShowUnasked();
    });
    if (properties_.IsCarsOfferDue()) ShowUnasked();
  }

 private:
  static constexpr IAPProduct Product = IAPProduct::SpecialOfferCars;
  static constexpr std::size_t Count = 3;

  std::optional<OfferGoods> Goods() override {
    std::vector<int> bodies = AvailableBodies();
    if (services_.store.IsPurchased(Product) || bodies.size() < Count) return std::nullopt;
    return OfferGoods{.product = Product, .bodies = std::move(bodies)};
  }
  void OnOpen(OfferReferenceHolder&) override {
    properties_.IsCarsOfferDue.Set(false);
    audio_.PlayOneShot("CarShownClip", 0.5f);
    services_.analytics.Log(GameEvents::CarsSpecialOfferScreenShown);
  }
  void OnClosed() override { services_.analytics.Log(GameEvents::CarsSpecialOfferScreenClosed); }

  /// The most beautiful first, then VIP ones, then the others.
  std::vector<int> AvailableBodies() {
    std::vector<int> found;
    const auto add = [&](int index) {
      const bool isNew = !bodies_.At(index).isBought && std::find(found.begin(), found.end(), index) == found.end();
      if (isNew && found.size() < Count) found.push_back(index);
    };
    for (const int index : {26, 31, 25, 29, 27, 32, 34, 37, 38}) add(index);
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
  Subscriptions subscriptions_;
};

class ChristmasSpecialOfferScreenControllerImpl final : public ChristmasSpecialOfferScreenController {
 public:
  explicit ChristmasSpecialOfferScreenControllerImpl(OfferServices& services)
      : ChristmasSpecialOfferScreenController(services, {"screens/christmasOffer"}) {}

 private:
  static constexpr IAPProduct Product = IAPProduct::SpecialOfferChristmas;
  static constexpr int Sleigh = 47;

  std::optional<OfferGoods> Goods() override {
    if (services_.store.IsPurchased(Product)) return std::nullopt;
    ::Goods clothes;  // the figure wears the last one of each kind
    for (const char* item : {"Hat29", "Head27", "Body30", "Hat30", "Head28", "Body31"}) {
      clothes.push_back(Good::Figure(item));
    }
    return OfferGoods{.product = Product, .bodies = {Sleigh}, .others = std::move(clothes)};
  }
  void OnOpen(OfferReferenceHolder&) override { services_.analytics.Log(GameEvents::ChristmasSpecialOfferScreenShown); }
  void OnClosed() override { services_.analytics.Log(GameEvents::ChristmasSpecialOfferScreenClosed); }
};

}  // namespace

void BindCarsSpecialOffer(Container& container) {
  container.Single<CarsSpecialOfferScreenControllerImpl>().As<CarsSpecialOfferScreenController>();
}
void BindChristmasSpecialOffer(Container& container) {
  container.Single<ChristmasSpecialOfferScreenControllerImpl>().As<ChristmasSpecialOfferScreenController>();
}
