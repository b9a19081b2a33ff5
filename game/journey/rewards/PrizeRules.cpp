#include "game/journey/rewards/PrizeRules.h"

#include <algorithm>

#include "game/basics/core/TextExtensions.h"
#include "game/journey/rewards/OwedPrizes.h"
#include "game/level/boosters/BoostersController.h"
#include "game/level/income/LevelEconomy.h"
#include "game/level/vehicle/CarDetailer.h"
#include "game/wardrobe/carshop/CarShopScreenEventController.h"

namespace {

class PrizeRulesImpl final : public PrizeRules {
 public:
  PrizeRulesImpl(BoostersController& boosters, CarDetailer& parts, CarShopScreenEventController& bodies,
                 LevelIncomeCalculator& income, OwedPrizes& owed)
      : boosters_(boosters), parts_(parts), bodies_(bodies), income_(income), owed_(owed) {}

  bool IsMissing(BoosterType type) const override { return !boosters_.CheckIAPActiveBooster(type); }

  std::optional<BoosterType> NextBooster(std::span<const BoosterType> list, int from) const override {
    for (std::size_t i = 0; i < list.size(); ++i) {
      const BoosterType booster = list[(static_cast<std::size_t>(from) + i) % list.size()];
      if (IsMissing(booster)) return booster;
    }
    return std::nullopt;
  }

  std::optional<std::pair<CarPartType, int>> NextPart() const override {
    for (const CarPartType type : {CarPartType::Arch, CarPartType::Pipe}) {
      const std::vector<int> won = Owed(DailyBonusRewardType::CarParts, static_cast<int>(type));
      auto index = parts_.TryGetPartIndex(type);
      while (index && std::ranges::find(won, *index) != won.end()) index = parts_.TryGetPartIndex(type, *index + 1);
      if (index) return std::pair(type, *index);
    }
    return std::nullopt;
  }

  std::optional<int> NextBody() const override {
    const int index = bodies_.GetLastIndexNoPurchasedCommonBody(Owed(DailyBonusRewardType::CarBody));
    return index == 0 ? std::nullopt : std::optional(index);  // everybody has the first one
  }

  std::int64_t Coins(int percent, int times) const override {
    const float share = static_cast<float>(percent) / 100;
    return IntExtensions::GetRoundedUpValue(share * income_.GetLevelIncome() * static_cast<float>(times));
  }

 private:
  /// Won, but still to be shown.
  std::vector<int> Owed(DailyBonusRewardType type, int kind = 0) const {
    std::vector<int> values;
    for (const OwedPrize& prize : owed_.All()) {
      if (prize.type == type && prize.kind == kind) values.push_back(static_cast<int>(prize.value));
    }
    return values;
  }

  BoostersController& boosters_;
  CarDetailer& parts_;
  CarShopScreenEventController& bodies_;
  LevelIncomeCalculator& income_;
  OwedPrizes& owed_;
};

}  // namespace

void BindPrizeRules(Container& container) {
  container.Single<PrizeRulesImpl>().As<PrizeRules>();
}
