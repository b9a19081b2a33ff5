#include "game/daily/missions/DailyMissionsLocalization.h"

#include <algorithm>
#include "game/basics/localization/Texts.h"

std::string LocalizeMission(const ILocalizedGame& texts, const DailyMission& mission) {
  using enum DailyMissionTarget;
  static constexpr std::pair<DailyMissionTarget, const std::string& (ILocalizedGame::*)() const> all[] = {
      {FinishedLevel, &ILocalizedGame::CompletedLevels},
      {GetCoins, &ILocalizedGame::EarnedCoins},
      {ClearLevel, &ILocalizedGame::ClearLevel},
      {SellCubes, &ILocalizedGame::SellCubes},
      {UpgradeWheels, &ILocalizedGame::UpgradedWheels},
      {CutCubes, &ILocalizedGame::CuttedCubes},
      {UpgradeBlade, &ILocalizedGame::UpgradedTool},
      {CutMaxRoll, &ILocalizedGame::TwistMaxRoll},
      {GetCarPart, &ILocalizedGame::CollectCarPart},
      {GetGems, &ILocalizedGame::EarnedGems},
      {GetCarBody, &ILocalizedGame::GetCar},
      {DecorateField, &ILocalizedGame::DecorateFieldMission},
      {Refuel, &ILocalizedGame::RefuelMission},
      {HelpTownspeople, &ILocalizedGame::HelpTownspeopleMission},
      {UpgradeFuelTank, &ILocalizedGame::UpgradeFuelTankMission},
      {UpgradeEngine, &ILocalizedGame::UpgradeEngineMission},
      {UpgradeExhaust, &ILocalizedGame::UpgradeExhaustMission},
      {UpgradeDrone, &ILocalizedGame::UpgradeDroneMission},
      {UpgradeTrunk, &ILocalizedGame::UpgradeCapacityMission},
      {UpgradeMagnet, &ILocalizedGame::UpgradeMagnetMission},
      {CompleteBlackHoleLevel, &ILocalizedGame::CompleteBlackHoleMission},
      {PickUpPiggyBank, &ILocalizedGame::PickupPiggyBankMission},
      {UseDrone, &ILocalizedGame::UseDroneMission},
      {UseMagnet, &ILocalizedGame::UseMagnetMission},
  };
  if (mission.target == GetBooster) {  // those that last for minutes don't count
    return fmt::format("{}\n{}", texts.CollectBoosters(), texts.ForeverBoosters());
  }
  const auto text = std::ranges::find(all, mission.target, [](const auto& entry) { return entry.first; })->second;
  return WithValues((texts.*text)(), std::to_string(mission.targetValue / 60));  // only uses of boosters say how long
}
