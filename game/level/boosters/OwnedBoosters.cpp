#include "game/level/boosters/OwnedBoosters.h"

#include "game/basics/payment/IAP.h"
#include "game/level/boosters/BoostersController.h"

namespace {

class OwnedBoostersImpl final : public OwnedBoosters, public Initializable {
 public:
  OwnedBoostersImpl(BoostersController& boosters, IAP& store) : boosters_(boosters), store_(store) {}

  void Initialize() override {
    subscriptions_.On(store_.OnAvailabilityChanged, [this](bool) { Start(); });
    subscriptions_.On(store_.OnProductPurchased, [this](IAPProduct) { Start(); });
    Start();
  }

 private:
  void Start() {
    using enum BoosterType;
    for (const BoosterType type :
         {MaxBlade, InfiniteCapacity, Magnet, Drone, Sell, MaxSpeed, InfiniteFuel, AllBoosters}) {
      if (store_.IsPurchased(type)) boosters_.StartIAPBooster(type);
    }
  }

  BoostersController& boosters_;
  IAP& store_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindOwnedBoosters(Container& container) {
  container.Single<OwnedBoostersImpl>().As<OwnedBoosters>();
}
