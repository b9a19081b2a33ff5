#pragma once
#include <algorithm>
#include <array>
#include <vector>

#include "engine/base/Random.h"
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "game/basics/core/BoosterType.h"
#include "game/journey/rewards/DailyBonusRewardFactory.h"

/// What the reels pay: settings/slotMachine.xml.
struct SlotMachineSettings {
  struct Symbol {
    DailyBonusRewardType type = DailyBonusRewardType::Gems;  // and the name of its picture on the reels
    int chance = 25;                                         // percent
    std::vector<int> values;  // for the first, second and third of its kind: coins in percent of a level's income,
                              // boosters in seconds
    FIELDS(type, chance, values)
    RULES(values.size() == 3, NoneIsZero())

    bool NoneIsZero() const { return std::ranges::count(values, 0) == 0; }
  };
  std::vector<Symbol> symbols;        // one of each type
  std::vector<BoosterType> boosters;  // in turns, but for those that the player owns
  FIELDS(symbols, boosters)
  RULES(symbols.size() == 4, ChancesMakeHundred(),
        HasRowsFor(symbols, &Symbol::type,
                   {DailyBonusRewardType::Coins, DailyBonusRewardType::Booster, DailyBonusRewardType::Tickets,
                    DailyBonusRewardType::Gems}),
        !boosters.empty(), CanBeWon(boosters))

  bool ChancesMakeHundred() const;
  const Symbol& SymbolAt(int number) const { return symbols[static_cast<std::size_t>(number)]; }
};

/// The symbols on which the reels stop, from the left: their places in the settings.
using SlotMachineResult = std::array<int, 3>;

namespace SlotMachineRules {

/// One of each but tickets.
SlotMachineResult GetFreeResult(const SlotMachineSettings& settings, Random& random);
/// Each reel by itself.
SlotMachineResult GetRewardResult(const SlotMachineSettings& settings, Random& random);

}  // namespace SlotMachineRules

class SlotMachineRewardFactory {
 public:
  virtual ~SlotMachineRewardFactory() = default;
  /// `count`: how many of this kind the same turn has brought already.
  virtual DailyBonusRewardFactory::Reward CreateResultReward(int symbol, int count) = 0;
};
void BindSlotMachineRewardFactory(Container& container);
