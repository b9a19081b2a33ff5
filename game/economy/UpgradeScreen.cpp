#include "game/economy/UpgradeScreen.h"

#include "game/level/IslandTriggers.h"
#include "game/level/PlayerController.h"

namespace {

class NoUpgradeScreen final : public UpgradeScreenController, public Initializable {
 public:
  NoUpgradeScreen(PositionController& parking, PlayerController& player) : parking_(parking), player_(player) {}
  void Initialize() override {
    subscriptions_.On(parking_.OnParked, [this] { player_.UnlockInput(); });
  }

 private:
  PositionController& parking_;
  PlayerController& player_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindUpgradeScreenController(Container& container) {
  container.Single<NoUpgradeScreen>().As<UpgradeScreenController>();
}
