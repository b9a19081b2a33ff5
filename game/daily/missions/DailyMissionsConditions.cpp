#include "game/daily/missions/DailyMissionsConditions.h"

#include <algorithm>

#include "game/journey/rewards/PrizeRules.h"
#include "game/wardrobe/carshop/CarShopBodyDatabase.h"
#include "game/wardrobe/garage/GarageDatabase.h"

namespace {

class DailyMissionsConditionsImpl final : public DailyMissionsConditions {
 public:
  DailyMissionsConditionsImpl(AllUpgradesHolder& upgrades, GarageDatabase& garage, CarShopBodyDatabase& bodies,
                              PrizeRules& prizes)
      : upgrades_(upgrades), garage_(garage), bodies_(bodies), prizes_(prizes) {}

  int Remainder(DailyMissionTarget target) const override {
    using enum DailyMissionTarget;
    const bool isOfFuel = target == Refuel || target == UpgradeFuelTank;
    if (isOfFuel && !prizes_.IsMissing(BoosterType::InfiniteFuel)) return 0;
    for (const auto& [upgrade, line] : UpgradeMissions) {
      if (upgrade == target) return upgrades_.Get(line).UpgradesLeft();
    }
    switch (target) {
      case GetBooster:
        return HasAllBoosters() ? 0 : Endless;  // the last one counts for all that are missing
      case GetCarPart:
        return MissingParts(CarPartType::Arch) + MissingParts(CarPartType::Pipe);
      case GetCarBody:
        return bodies_.AllStandardAndVipBodiesIsBought() ? 0 : Endless;
      case DecorateField:  // the game has neither any more
      case HelpTownspeople:
        return 0;
      default:
        return Endless;
    }
  }

 private:
  bool HasAllBoosters() const {
    using enum BoosterType;
    constexpr BoosterType all[] = {Drone, Magnet, Sell, InfiniteCapacity, MaxBlade, InfiniteFuel, MaxSpeed};
    return !prizes_.NextBooster(all, 0);
  }
  int MissingParts(CarPartType type) const {
    return static_cast<int>(std::ranges::count_if(garage_.Data().Category(type).items, [](const auto& item) {
      return item.costType == CarPartCostType::Standard && !item.isAvailable;
    }));
  }

  AllUpgradesHolder& upgrades_;
  GarageDatabase& garage_;
  CarShopBodyDatabase& bodies_;
  PrizeRules& prizes_;
};

}  // namespace

void BindDailyMissionsConditions(Container& container) {
  container.Single<DailyMissionsConditionsImpl>().As<DailyMissionsConditions>();
}
