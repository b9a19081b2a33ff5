#include "game/basics/payment/CounterWait.h"
#include "game/level/ground/UpgradeController.h"
#include "game/level/income/LevelEconomy.h"
#include "game/level/upgrades/Migration.h"
#include "game/workshop/development/DevelopmentPanel.h"

namespace {

constexpr float CoinGifts[] = {1e3f, 1e4f, 1e5f, 1e7f, 1e9f};
constexpr float GemGifts[] = {1, 15, 50, 100, 10'000};

class DevelopmentGifts final : public Initializable {
 public:
  DevelopmentGifts(DevelopmentGiftsReferenceHolder& parts, CounterWait& wallet, AllUpgradesHolder& lines,
                   CubePower& cubes, MigrationOnNewEconomy& migration)
      : parts_(parts), wallet_(wallet), lines_(lines), cubes_(cubes), migration_(migration) {}

  void Initialize() override {
    for (std::size_t i = 0; i < std::size(CoinGifts); ++i) {
      subscriptions_.On(parts_.moneyButtons[i]->OnClick, [this, i] { wallet_.IncreaseMoney(CoinGifts[i]); });
      subscriptions_.On(parts_.gemButtons[i]->OnClick, [this, i] { wallet_.IncreaseDiamonds(GemGifts[i]); });
    }
    subscriptions_.On(parts_.engineButton->OnClick,
                      [this] { lines_.Get(UpgradeType::Engine).SetLevel(cubes_.NecessaryEnginePowerForNextLevel()); });
    subscriptions_.On(parts_.upgradesButton->OnClick, [this] { migration_.SetNeedUpgradeForLevel(); });
  }

 private:
  DevelopmentGiftsReferenceHolder& parts_;
  CounterWait& wallet_;
  AllUpgradesHolder& lines_;
  CubePower& cubes_;
  MigrationOnNewEconomy& migration_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindDevelopmentGifts(Container& container) {
  container.Single<DevelopmentGifts>();
}
