#include "game/journey/rewards/PrizeRules.h"

#include "game/basics/core/TextExtensions.h"
#include "game/level/boosters/BoostersController.h"
#include "game/level/income/LevelEconomy.h"
#include "game/level/vehicle/CarDetailer.h"
#include "game/wardrobe/carshop/CarShopScreenEventController.h"

namespace {

class PrizeRulesImpl final : public PrizeRules {
 public:
  PrizeRulesImpl(BoostersController& boosters, CarDetailer& parts, CarShopScreenEventController& bodies,
                 LevelIncomeCalculator& income)
      : boosters_(boosters), parts_(parts), bodies_(bodies), income_(income) {}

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
      if (const auto index = parts_.TryGetPartIndex(type)) return std::pair(type, *index);
    }
    return std::nullopt;
  }

  std::optional<int> NextBody() const override {
    const int index = bodies_.GetLastIndexNoPurchasedCommonBody();
    return index == 0 ? std::nullopt : std::optional(index);  // everybody has the first one
  }

  std::int64_t Coins(int percent, int times) const override {
    const float share = static_cast<float>(percent) / 100;
    return IntExtensions::GetRoundedUpValue(share * income_.GetLevelIncome() * static_cast<float>(times));
  }

 private:
  BoostersController& boosters_;
  CarDetailer& parts_;
  CarShopScreenEventController& bodies_;
  LevelIncomeCalculator& income_;
};

}  // namespace

void BindPrizeRules(Container& container) {
  container.Single<PrizeRulesImpl>().As<PrizeRules>();
}
