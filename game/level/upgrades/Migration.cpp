#include "game/level/upgrades/Migration.h"

#include "game/basics/core/FirstSession.h"
#include "game/basics/core/Player.h"
#include "game/basics/core/StartOptions.h"
#include "game/basics/payment/CounterWait.h"
#include "game/level/field/LevelsStatistics.h"
#include "game/level/ground/ActiveBoosters.h"
#include "game/level/ground/UpgradeController.h"
#include "game/level/upgrades/UpgradeProperties.h"

namespace {

constexpr int CurrentEconomy = 1;

class EconomyVersionControllerImpl final : public EconomyVersionController, public Initializable {
 public:
  EconomyVersionControllerImpl(FirstSessionController& session, StartOptions& start, UpgradeProperties& properties)
      : session_(session), start_(start), properties_(properties) {}

  void Initialize() override {
    if (session_.IsFirstSession() && !start_.level) properties_.EconomyVersion.Set(CurrentEconomy);
  }

 private:
  FirstSessionController& session_;
  StartOptions& start_;
  UpgradeProperties& properties_;
};

class MigrationOnNewEconomyImpl final : public MigrationOnNewEconomy, public Initializable {
 public:
  MigrationOnNewEconomyImpl(UpgradeProperties& properties, Player& player, StartOptions& start,
                            LevelsStatistics& statistics, AllUpgradesHolder& lines, CounterWait& wallet,
                            Lazy<ActiveBoosters> boosters)
      : properties_(properties),
        player_(player),
        start_(start),
        statistics_(statistics),
        lines_(lines),
        wallet_(wallet),
        boosters_(boosters) {}

  void Initialize() override {
    if (properties_.EconomyVersion() == CurrentEconomy) return;
    properties_.EconomyVersion.Set(CurrentEconomy);
    if (!start_.level) return SetNeedUpgradeForLevel();
    if (player_.LevelIndex() > 0) SetLevels();  // as if played up to the chosen level
  }

  void SetNeedUpgradeForLevel() override {
    SetLevels();
    wallet_.IncreaseMoney(lines_.CalculateAllUpgradesIncomeOnLevel(2));
  }

 private:
  void SetLevels() {
    const int level = player_.LevelIndex();
    const auto most = [&](UpgradeType type) { return lines_.Get(type).MaxUpgradeLevel(); };
    const auto set = [&](UpgradeType type, int value) { lines_.Get(type).SetLevel(value); };
    const int engine = statistics_.At(level).CubeTypeAccumulatedCount + 2;
    const int blade = std::min(level / 2, most(UpgradeType::Blade));
    const int transmission = std::max(level - 25, 0);
    set(UpgradeType::Engine, engine);
    // What is owned for good stays at its best.
    if (!boosters_->CheckOwnedEffect(BoosterType::MaxBlade)) {
      player_.BladeFormsIndex.Set(blade / 6 + (blade % 6 > 1));
      player_.BladeSteelIndex.Set(blade / 6 + (blade % 6 > 3));
      player_.BladeWidthIndex.Set(blade / 6);
      set(UpgradeType::Blade, blade);
    }
    if (!boosters_->CheckOwnedEffect(BoosterType::MaxSpeed))
      set(UpgradeType::Wheels, std::min(level / 4, most(UpgradeType::Wheels)));
    if (!boosters_->CheckOwnedEffect(BoosterType::InfiniteCapacity))
      set(UpgradeType::Trunk, std::min(level, most(UpgradeType::Trunk)));
    set(UpgradeType::FuelTank, level);
    set(UpgradeType::Transmission, transmission);
    set(UpgradeType::Exhaust, engine + transmission / 3);
    set(UpgradeType::MagnetRadius, std::min(level / 2, most(UpgradeType::MagnetRadius)));
    set(UpgradeType::DroneSpeed, std::min(level / 3, most(UpgradeType::DroneSpeed)));
  }

  UpgradeProperties& properties_;
  Player& player_;
  StartOptions& start_;
  LevelsStatistics& statistics_;
  AllUpgradesHolder& lines_;
  CounterWait& wallet_;
  Lazy<ActiveBoosters> boosters_;
};

}  // namespace

void BindEconomyVersionController(Container& container) {
  container.Single<EconomyVersionControllerImpl>().As<EconomyVersionController>();
}
void BindMigrationOnNewEconomy(Container& container) {
  container.Single<MigrationOnNewEconomyImpl>().As<MigrationOnNewEconomy>();
}
