#include "game/market/offers/SeasonOffers.h"

#include "game/basics/core/Player.h"
#include "game/level/travel/LevelProgressController.h"
#include "game/market/offers/OfferProperties.h"
#include "game/wardrobe/carshop/CarShopBodyDatabase.h"
#include "game/wardrobe/characters/CharacterShopItemsController.h"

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
    properties_.IsCarsOfferDue.Set(false);
    std::vector<int> bodies = AvailableBodies();
    if (services_.store.IsPurchased(Product) || bodies.size() < Count) return std::nullopt;
    return OfferGoods{.product = Product, .bodies = std::move(bodies)};
  }
  void OnOpen(OfferReferenceHolder&) override {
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
  ChristmasSpecialOfferScreenControllerImpl(OfferServices& services, CharacterShopItemsController& characters)
      : ChristmasSpecialOfferScreenController(services, {"screens/christmasOffer"}), characters_(characters) {}

 private:
  static constexpr IAPProduct Product = IAPProduct::SpecialOfferChristmas;
  static constexpr int Sleigh = 47;

  std::optional<OfferGoods> Goods() override {
    if (services_.store.IsPurchased(Product)) return std::nullopt;
    return OfferGoods{.product = Product, .bodies = {Sleigh}};
  }
  void OnOpen(OfferReferenceHolder&) override { services_.analytics.Log(GameEvents::ChristmasSpecialOfferScreenShown); }
  /// The figure wears the last one of each kind.
  void OnPaid() override {
    using enum CharacterShopPanelMode;
    constexpr std::pair<const char*, CharacterShopPanelMode> items[] = {
        {"Hat29", Hat}, {"Head27", Head}, {"Body30", Body}, {"Hat30", Hat}, {"Head28", Head}, {"Body31", Body}};
    for (const auto& [id, mode] : items) characters_.UnlockItem(id, mode, id == std::rbegin(items)->first);
  }
  void OnClosed() override { services_.analytics.Log(GameEvents::ChristmasSpecialOfferScreenClosed); }

  CharacterShopItemsController& characters_;
};

}  // namespace

void BindCarsSpecialOffer(Container& container) {
  container.Single<CarsSpecialOfferScreenControllerImpl>().As<CarsSpecialOfferScreenController>();
}
void BindChristmasSpecialOffer(Container& container) {
  container.Single<ChristmasSpecialOfferScreenControllerImpl>().As<ChristmasSpecialOfferScreenController>();
}
