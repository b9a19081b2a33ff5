#include "game/daily/dailybonus/DailyBonusRewardCheckers.h"

#include "game/daily/dailybonus/DailyBonusRewardController.h"
#include "game/daily/dailybonus/DailyBonusShowController.h"
#include "game/level/boosters/BoostersController.h"
#include "game/level/vehicle/CarDetailer.h"
#include "game/wardrobe/carshop/CarShopScreenEventController.h"

namespace {

class DailyBonusRewardBoostersCheckerImpl final : public DailyBonusRewardBoostersChecker {
 public:
  DailyBonusRewardBoostersCheckerImpl(DailyBonusSettings& settings, DailyBonusShowController& days,
                                      BoostersController& boosters)
      : settings_(settings), days_(days), boosters_(boosters) {}

  bool CheckBoosterAvailable(BoosterType type) const override { return !boosters_.CheckIAPActiveBooster(type); }

  std::optional<BoosterType> TryGetBoosterPriority(const std::vector<BoosterType>& priority,
                                                   int number) const override {
    const auto start = static_cast<std::size_t>(number + days_.GetCurrentWeekDay());
    for (const std::vector<BoosterType>* list : {&priority, &std::as_const(settings_.otherBoosters)}) {
      for (std::size_t i = 0; i < list->size(); ++i) {
        const BoosterType booster = (*list)[(start + i) % list->size()];
        if (CheckBoosterAvailable(booster)) return booster;
      }
    }
    return std::nullopt;
  }

 private:
  DailyBonusSettings& settings_;
  DailyBonusShowController& days_;
  BoostersController& boosters_;
};

class DailyBonusRewardCarPartsCheckerImpl final : public DailyBonusRewardCarPartsChecker {
 public:
  explicit DailyBonusRewardCarPartsCheckerImpl(CarDetailer& parts) : parts_(parts) {}
  std::optional<std::pair<CarPartType, int>> TryGetParts() const override {
    for (const CarPartType type : {CarPartType::Arch, CarPartType::Pipe}) {
      if (const auto index = parts_.TryGetPartIndex(type)) return std::pair(type, *index);
    }
    return std::nullopt;
  }

 private:
  CarDetailer& parts_;
};

class DailyBonusRewardCarBodyCheckerImpl final : public DailyBonusRewardCarBodyChecker {
 public:
  explicit DailyBonusRewardCarBodyCheckerImpl(CarShopScreenEventController& bodies) : bodies_(bodies) {}
  std::optional<int> TryGetCarBodyIndex() const override {
    const int index = bodies_.GetLastIndexNoPurchasedCommonBody();
    return index == 0 ? std::nullopt : std::optional(index);  // everybody has the first one
  }

 private:
  CarShopScreenEventController& bodies_;
};

}  // namespace

void BindDailyBonusRewardCheckers(Container& container) {
  container.Single<DailyBonusRewardBoostersCheckerImpl>().As<DailyBonusRewardBoostersChecker>();
  container.Single<DailyBonusRewardCarPartsCheckerImpl>().As<DailyBonusRewardCarPartsChecker>();
  container.Single<DailyBonusRewardCarBodyCheckerImpl>().As<DailyBonusRewardCarBodyChecker>();
}
