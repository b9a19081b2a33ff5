#include "game/daily/missions/DailyMissionsLocalization.h"

#include "engine/base/RuntimeUtils.h"
#include "game/basics/localization/Texts.h"

namespace {

std::string TextOf(const ILocalizedGame& texts, DailyMissionTarget target) {
  using enum DailyMissionTarget;
  switch (target) {
    case FinishedLevel:
      return texts.CompletedLevels();
    case GetCoins:
      return texts.EarnedCoins();
    case ClearLevel:
      return texts.ClearLevel();
    case SellCubes:
      return texts.SellCubes();
    case UpgradeWheels:
      return texts.UpgradedWheels();
    case CutCubes:
      return texts.CuttedCubes();
    case UpgradeBlade:
      return texts.UpgradedTool();
    case CutMaxRoll:
      return texts.TwistMaxRoll();
    case GetBooster:  // those that last for minutes don't count
      return fmt::format("{}\n{}", texts.CollectBoosters(), texts.ForeverBoosters());
    case GetCarPart:
      return texts.CollectCarPart();
    case GetGems:
      return texts.EarnedGems();
    case GetCarBody:
      return texts.GetCar();
    case DecorateField:
      return texts.DecorateFieldMission();
    case Refuel:
      return texts.RefuelMission();
    case HelpTownspeople:
      return texts.HelpTownspeopleMission();
    case UpgradeFuelTank:
      return texts.UpgradeFuelTankMission();
    case UpgradeEngine:
      return texts.UpgradeEngineMission();
    case UpgradeExhaust:
      return texts.UpgradeExhaustMission();
    case UpgradeDrone:
      return texts.UpgradeDroneMission();
    case UpgradeTrunk:
      return texts.UpgradeCapacityMission();
    case UpgradeMagnet:
      return texts.UpgradeMagnetMission();
    case CompleteBlackHoleLevel:
      return texts.CompleteBlackHoleMission();
    case PickUpPiggyBank:
      return texts.PickupPiggyBankMission();
    case UseDrone:
      return texts.UseDroneMission();
    case UseMagnet:
      return texts.UseMagnetMission();
  }
  RuntimeUtils::LogAndCrash("There is no such mission");
}

}  // namespace

std::string LocalizeMission(const ILocalizedGame& texts, const DailyMission& mission) {
  const std::string minutes = std::to_string(mission.targetValue / 60);  // only uses of boosters say how long
  return WithValues(TextOf(texts, mission.target), minutes);
}
