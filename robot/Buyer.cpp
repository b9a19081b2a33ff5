#include "robot/Buyer.h"

#include <fmt/format.h>

#include "game/income/LevelEconomy.h"
#include "game/payment/Payment.h"
#include "game/upgrades/UpgradeController.h"

namespace {

constexpr glm::vec2 Lift{-7.3f, -2.3f}, Middle{0, 0};
constexpr double ReachForButton = 0.4;  // seconds for each purchase
constexpr int MostTrips = 100;          // for one level
constexpr float LongEnough = 35;        // seconds of cutting with one tank
constexpr float Small = 0.04f;          // of the engine's price: what may be bought while it saves for that

}  // namespace

double Buyer::Minutes() const {
  return play_.GetProgram().GetClock().Time() / 60;
}

int Buyer::StrongestCube() const {
  Container& services = play_.GetProgram().Services();
  const int kinds = services.Get<LevelsStatistics>().At(static_cast<int>(play_.Value("LevelIndex"))).CubeTypeCount;
  return services.Get<CubePower>().GetAt(kinds - 1);
}

UpgradeController* Buyer::Choose() const {
  Container& services = play_.GetProgram().Services();
  Payment& payment = services.Get<Payment>();
  AllUpgradesHolder& lines = services.Get<AllUpgradesHolder>();
  UpgradeResultController& results = services.Get<UpgradeResultController>();
  const auto cheapest = [&](std::initializer_list<UpgradeType> types, float most) {
    UpgradeController* found = nullptr;
    for (const UpgradeType type : types) {
      UpgradeController& line = lines.Get(type);
      std::string reason;
      if (line.CheckFullUpgrade() || !line.CheckAvailableForUpgrade(reason)) continue;
      const float price = line.NextUpgradePrice();
      if (price > most || !payment.CanPay(Price::Coins(price))) continue;
      if (!found || price < found->NextUpgradePrice()) found = &line;
    }
    return found;
  };
  const float enginePrice = lines.Get(UpgradeType::Engine).NextUpgradePrice();
  const bool needsEngine = results.ResultPower() < static_cast<float>(StrongestCube() + 2);
  if (needsEngine && payment.CanPay(Price::Coins(enginePrice))) return &lines.Get(UpgradeType::Engine);
  // A tank that is soon empty costs more time than anything else.
  const float lasts = lines.Get(UpgradeType::FuelTank).UpgradeValue() / std::max(0.1f, results.ResultConsumption());
  if (lasts < LongEnough) {
    if (UpgradeController* line =
            cheapest({UpgradeType::Exhaust, UpgradeType::FuelTank}, needsEngine ? Small * enginePrice : 1e12f))
      return line;
  }
  // While it saves for the engine, only small things may be bought besides.
  return cheapest({UpgradeType::Engine, UpgradeType::Blade, UpgradeType::FuelTank, UpgradeType::Wheels,
                   UpgradeType::Trunk, UpgradeType::Exhaust, UpgradeType::Transmission},
                  needsEngine ? Small * enginePrice : 1e12f);
}

void Buyer::Shop() {
  if (!Choose()) return;
  play_.Drive(Middle);
  play_.Drive(Lift);
  play_.Seconds(1.5);
  while (UpgradeController* line = Choose()) {
    Payment& payment = play_.GetProgram().Services().Get<Payment>();
    payment.Pay(Price::Coins(line->NextUpgradePrice()), [line] { line->Upgrade(); });
    play_.Seconds(ReachForButton);
    ++bought_;
    longestWithout_ = std::max(longestWithout_, Minutes() - lastPurchase_);
    lastPurchase_ = Minutes();
  }
  play_.Tap("UpgradeScreen/Popup/Body/Close");
  play_.Seconds(0.5);
  play_.Drive(Middle);
}

void Buyer::PlayLevel() {
  Container& services = play_.GetProgram().Services();
  const int level = static_cast<int>(play_.Value("LevelIndex"));
  const double start = Minutes();
  bought_ = 0;
  longestWithout_ = 0;
  int trips = 0, refuels = 0;
  const int cubes = StrongestCube();
  Shop();
  const float engine = services.Get<UpgradeResultController>().ResultPower();
  for (; play_.Value("stars") < 3; ++trips) {
    if (trips == MostTrips) {
      throw PlayError(fmt::format("Level {} has no end: {} cubes stand, {} collectables lie, {} stars", level,
                                  play_.Value("cubes.standing"), play_.Value("collectables.lying"),
                                  play_.Value("stars")));
    }
    hand_.Mow();
    hand_.Sell();
    if (play_.IsLevelOver()) continue;
    if (hand_.IsDry()) {
      hand_.Refuel(watchesAds_);
      ++refuels;
    }
    Shop();
  }
  const float lasts = services.Get<AllUpgradesHolder>().Get(UpgradeType::FuelTank).UpgradeValue() /
                      std::max(0.1f, services.Get<UpgradeResultController>().ResultConsumption());
  fmt::print(
      "{:3} {:5.1f} min {:3} trips {:3} refuels {:3} bought, {:4.1f} min without; cubes {:3} engine {:3.0f} tank "
      "{:.0f} s "
      "coins {:.0f} income {:.0f} engine price {:.0f} exhaust {:.0f}\n",
      level, Minutes() - start, trips, refuels, bought_, longestWithout_, cubes, engine, lasts,
      play_.Value("MoneyAmount"), services.Get<LevelIncomeCalculator>().GetLevelIncome(),
      services.Get<AllUpgradesHolder>().Get(UpgradeType::Engine).NextUpgradePrice(),
      services.Get<AllUpgradesHolder>().Get(UpgradeType::Exhaust).NextUpgradePrice());
  std::fflush(stdout);
}

void Buyer::PlayLevels(int count) {
  lastPurchase_ = Minutes();
  for (int i = 0; i < count; ++i) {
    PlayLevel();
    hand_.TravelOn();
  }
}
