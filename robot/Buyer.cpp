#include "robot/Buyer.h"

#include <fmt/format.h>

#include "engine/base/EnumNames.h"
#include "game/basics/payment/Payment.h"
#include "game/level/field/LevelMapGenerator.h"
#include "game/level/field/LevelsStatistics.h"
#include "game/level/ground/UpgradeController.h"
#include "game/level/income/LevelEconomy.h"
#include "robot/Newcomer.h"

namespace {

constexpr glm::vec2 Middle{0, 0};
constexpr double BridgeEnd = 22.5;
constexpr double ReachForButton = 0.4;  // seconds for each purchase
constexpr int MostTrips = 100;          // for one level
constexpr float Small = 0.04f;          // of the engine's price: what may be bought while it saves for that
constexpr float CutSpeed = 0.6f;        // of the vehicle's, while it cuts what its engine is strong enough for
constexpr float PiecesInUnit = 0.56f;   // to gather, on a unit^2 of any field
constexpr float WayHome = 110;          // and back, units
constexpr float Stops = 10;             // seconds at the buyer's, the station and the lift
constexpr float WiderBlade = 0.033f;    // units, on average: one level in six is wider by 0.2

}  // namespace

double Buyer::Minutes() const {
  return play_.GetProgram().GetClock().Time() / 60;
}

int Buyer::StrongestCube() const {
  Container& services = play_.GetProgram().Services();
  const int kinds = services.Get<LevelsStatistics>().At(static_cast<int>(play_.Value("LevelIndex"))).CubeTypeCount;
  return services.Get<CubePower>().GetAt(kinds - 1);
}

float Buyer::WorthOf(const UpgradeController& line) const {
  const UpgradeResultController& results = play_.Get<UpgradeResultController>();
  const AllUpgradesHolder& lines = play_.Get<AllUpgradesHolder>();
  struct Vehicle {
    float speed, consumption, tank, trunk, width;
    /// Units^2 that it cuts in a second, with its ways home and its stops there.
    float Pace() const {
      const float cutting = CutSpeed * std::clamp(speed, 8.f, 16.f) * width;
      const float seconds = std::min(tank / std::max(1.f, consumption), trunk / (cutting * PiecesInUnit));
      return cutting * seconds / (seconds + WayHome / speed + Stops);
    }
  };
  const Vehicle now{results.ResultSpeed(), results.ResultConsumption(), lines.Get(UpgradeType::FuelTank).UpgradeValue(),
                    lines.Get(UpgradeType::Trunk).UpgradeValue(), hand_.CutWidth()};
  Vehicle then = now;
  for (const UpgradeScreenInfluence& change : line.GetInfluences()) {
    if (change.type == InfluenceType::Speed) then.speed += change.value;
    if (change.type == InfluenceType::Consumption) then.consumption += change.value;
  }
  if (line.Type() == UpgradeType::FuelTank) then.tank = line.NextUpgradeValue();
  if (line.Type() == UpgradeType::Trunk) then.trunk = line.NextUpgradeValue();
  if (line.Type() == UpgradeType::Blade) then.width += WiderBlade;
  return (then.Pace() - now.Pace()) / line.NextUpgradePrice();
}

UpgradeController* Buyer::Choose() const {
  Payment& payment = play_.Get<Payment>();
  const AllUpgradesHolder& lines = play_.Get<AllUpgradesHolder>();
  UpgradeController& engine = lines.Get(UpgradeType::Engine);
  // The last pieces of a level pay for the engine that the next one begins with.
  const int needed = StrongestCube() + (play_.Value("stars") >= 2 ? 1 : 0);
  const bool needsEngine = play_.Get<UpgradeResultController>().ResultPower() < static_cast<float>(needed);
  if (needsEngine && payment.CanPay(Price::Coins(engine.NextUpgradePrice()))) return &engine;
  // While it saves for the engine, only small things may be bought besides.
  const float most = needsEngine ? Small * engine.NextUpgradePrice() : std::numeric_limits<float>::max();
  UpgradeController* best = nullptr;
  float worth = 0;
  for (UpgradeController* line : lines.UpgradeControllers()) {
    std::string reason;
    if (line->CheckFullUpgrade() || !line->CheckAvailableForUpgrade(reason)) continue;
    if (line->NextUpgradePrice() > most || !payment.CanPay(Price::Coins(line->NextUpgradePrice()))) continue;
    if (const float its = WorthOf(*line); its > worth) {
      best = line;
      worth = its;
    }
  }
  return best;
}

void Buyer::Shop() {
  if (!Choose()) return;
  play_.Drive(Middle);
  play_.DriveTo("UpgradeBuilding/UpgradeZone");
  play_.Seconds(1.5);
  const std::string close = "UpgradeScreen/Popup/Body/Close";
  UiSystem& ui = play_.GetProgram().Ui();
  if (!ui.Find(close)) {  // a lesson has begun
    Newcomer(play_).PlayUntil([&] { return ui.Find(close) != nullptr; }, 1, "the end of the lesson");
    play_.SetSteersByTouch(false);
  }
  while (UpgradeController* line = Choose()) {
    Payment& payment = play_.GetProgram().Services().Get<Payment>();
    payment.Pay(Price::Coins(line->NextUpgradePrice()), [line] { line->Upgrade(); });
    play_.Seconds(ReachForButton);
    ++bought_;
    longestWithout_ = std::max(longestWithout_, Minutes() - lastPurchase_);
    lastPurchase_ = Minutes();
  }
  play_.Tap(close);
  play_.Seconds(0.5);
  play_.Drive(Middle);
}

void Buyer::PlayLevel() {
  Container& services = play_.GetProgram().Services();
  const int level = static_cast<int>(play_.Value("LevelIndex")) + 1;  // as players count
  const double start = Minutes();
  const double offFieldBefore = offField_;
  const int refuelsBefore = refuels_;
  Subscriptions counting;
  counting.On(play_.OnFrame, [this] {
    if (play_.Value("vehicle.z") < BridgeEnd) offField_ += play_.GetProgram().GetClock().DeltaTime();
  });
  bought_ = 0;
  longestWithout_ = 0;
  int trips = 0;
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
    if (hand_.IsDry()) {
      hand_.Refuel(watchesAds_);
      ++refuels_;
    }
    hand_.Sell();
    if (!play_.IsLevelOver()) Shop();
  }
  const float lasts = play_.Get<AllUpgradesHolder>().Get(UpgradeType::FuelTank).UpgradeValue() /
                      std::max(0.1f, play_.Get<UpgradeResultController>().ResultConsumption());
  const auto parts = static_cast<double>(hand_.Parts().size());
  const double minutes = Minutes() - start;
  minutes_ += minutes;
  fmt::print(
      "{:3} {:8} {:5.1f} min, {:3.1f} a part {:3} trips {:3} refuels {:4.0f} s off the field {:3} bought, {:4.1f} min "
      "without; cubes {:3} "
      "engine {:3.0f} tank {:.0f} s coins {:.0f} income {:.0f}\n",
      level, EnumName(services.Get<LevelMapGenerator>().GetLevelType()), minutes, minutes / parts, trips,
      refuels_ - refuelsBefore, offField_ - offFieldBefore, bought_, longestWithout_, cubes, engine, lasts,
      play_.Value("MoneyAmount"), services.Get<LevelIncomeCalculator>().GetLevelIncome());
  std::fflush(stdout);
}

void Buyer::PlayLevels(int count) {
  lastPurchase_ = Minutes();
  double longest = 0;
  for (int i = 0; i < count; ++i) {
    PlayLevel();
    longest = std::max(longest, longestWithout_);
    hand_.TravelOn();
  }
  fmt::print("{} levels: {:.1f} min, {} refuels, {:.0f} s off the field, {:.1f} min at most without a purchase\n",
             count, minutes_, refuels_, offField_, longest);
}
