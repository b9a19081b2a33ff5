#include "game/daily/slotmachine/SlotMachineRules.h"

#include "game/journey/rewards/PrizeRules.h"

namespace {

class SlotMachineRewardFactoryImpl final : public SlotMachineRewardFactory {
 public:
  SlotMachineRewardFactoryImpl(SlotMachineSettings& settings, DailyBonusRewardFactory& rewards, PrizeRules& rules)
      : settings_(settings), rewards_(rewards), rules_(rules) {}

  DailyBonusRewardFactory::Reward CreateResultReward(int symbol, int count) override {
    const SlotMachineSettings::Symbol& paid = settings_.SymbolAt(symbol);
    const int value = paid.values[static_cast<std::size_t>(count)];
    switch (paid.type) {
      case DailyBonusRewardType::Tickets:
        return rewards_.Tickets(value);
      case DailyBonusRewardType::Coins:
        return rewards_.Coins(rules_.Coins(value));
      case DailyBonusRewardType::Booster:
        if (const auto booster = rules_.NextBooster(settings_.boosters, boostersGiven_)) {
          ++boostersGiven_;
          return rewards_.Booster(*booster, value);
        }
        return rewards_.Coins(value);  // the player has them all: a coin for each second
      default:
        return rewards_.Gems(value);
    }
  }

 private:
  SlotMachineSettings& settings_;
  DailyBonusRewardFactory& rewards_;
  PrizeRules& rules_;
  int boostersGiven_ = 0;
};

}  // namespace

bool SlotMachineSettings::ChancesMakeHundred() const {
  int sum = 0;
  for (const Symbol& symbol : symbols) sum += symbol.chance;
  return sum == 100;
}

SlotMachineResult SlotMachineRules::GetFreeResult(const SlotMachineSettings& settings, Random& random) {
  SlotMachineResult result{};
  std::size_t reel = 0;
  for (int symbol = 0; symbol < std::ssize(settings.symbols); ++symbol) {
    if (settings.SymbolAt(symbol).type != DailyBonusRewardType::Tickets) result[reel++] = symbol;
  }
  random.Shuffle(std::span<int>(result));
  return result;
}

SlotMachineResult SlotMachineRules::GetRewardResult(const SlotMachineSettings& settings, Random& random) {
  SlotMachineResult result;
  for (int& symbol : result) {
    int chance = random.Range(0, 100);
    symbol = 0;
    while (chance >= settings.SymbolAt(symbol).chance) chance -= settings.SymbolAt(symbol++).chance;
  }
  return result;
}

void BindSlotMachineRewardFactory(Container& container) {
  container.Single<SlotMachineRewardFactoryImpl>().As<SlotMachineRewardFactory>();
}
