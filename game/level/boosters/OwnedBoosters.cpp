#include "game/level/boosters/OwnedBoosters.h"

#include <set>

#include "game/basics/services/IAP.h"
#include "game/level/boosters/BoostersController.h"

namespace {

class OwnedBoostersImpl final : public OwnedBoosters, public Initializable {
 public:
  OwnedBoostersImpl(BoostersController& boosters, IAP& store) : boosters_(boosters), store_(store) {}

  void Initialize() override {
    subscriptions_.On(store_.OnAvailabilityChanged, [this](bool) { Start(); });
    subscriptions_.On(store_.OnProductPurchased, [this](IAPProduct) {
      for (const BoosterType bought : Start()) OnBought.Raise(bought);
    });
    Start();
  }

 private:
  /// Gives those that the player didn't own when it was asked last.
  std::vector<BoosterType> Start() {
    std::vector<BoosterType> added;
    for (const BoosterType type : LastingBoosters) {
      if (!store_.IsPurchased(type)) continue;
      boosters_.StartIAPBooster(type);
      if (owned_.insert(type).second) added.push_back(type);
    }
    return added;
  }

  BoostersController& boosters_;
  IAP& store_;
  std::set<BoosterType> owned_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindOwnedBoosters(Container& container) {
  container.Single<OwnedBoostersImpl>().As<OwnedBoosters>();
}
