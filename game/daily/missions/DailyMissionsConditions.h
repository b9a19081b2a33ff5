#pragma once
#include <limits>
#include <utility>

#include "engine/compose/Container.h"
#include "game/daily/missions/DailyMission.h"
#include "game/level/ground/UpgradeController.h"

/// What the player can still do.
class DailyMissionsConditions {
 public:
  virtual ~DailyMissionsConditions() = default;
  /// How often it can still happen; 0: never again.
  virtual int Remainder(DailyMissionTarget target) const = 0;
  static constexpr int Endless = std::numeric_limits<int>::max();
};
void BindDailyMissionsConditions(Container& container);

/// The upgrade lines that missions count.
inline constexpr std::pair<DailyMissionTarget, UpgradeType> UpgradeMissions[] = {
    {DailyMissionTarget::UpgradeWheels, UpgradeType::Wheels},
    {DailyMissionTarget::UpgradeBlade, UpgradeType::Blade},
    {DailyMissionTarget::UpgradeFuelTank, UpgradeType::FuelTank},
    {DailyMissionTarget::UpgradeEngine, UpgradeType::Engine},
    {DailyMissionTarget::UpgradeExhaust, UpgradeType::Exhaust},
    {DailyMissionTarget::UpgradeDrone, UpgradeType::DroneSpeed},
    {DailyMissionTarget::UpgradeTrunk, UpgradeType::Trunk},
    {DailyMissionTarget::UpgradeMagnet, UpgradeType::MagnetRadius},
};
