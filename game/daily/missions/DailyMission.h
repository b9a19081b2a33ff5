#pragma once
#include <array>
#include <list>
#include <nlohmann/json_fwd.hpp>
#include <optional>

#include "engine/base/EnumNames.h"
#include "game/journey/rewards/DailyBonusReward.h"
#include "game/level/ground/CarParts.h"

// The numbers of all enums stand in saved games.

/// How much work a mission is; those that pay parts of the vehicle are a kind of their own.
enum class DailyMissionCost { Cheap = 0, Expensive = 1, Reward = 2 };

/// What is counted. UseDrone and UseMagnet count seconds.
enum class DailyMissionTarget {
  // clang-format off
  FinishedLevel = 0, GetCoins, ClearLevel, SellCubes, UpgradeWheels, CutCubes, UpgradeBlade, CutMaxRoll, GetBooster,
  GetCarPart, GetGems, GetCarBody, DecorateField, Refuel, HelpTownspeople, UpgradeFuelTank, UpgradeEngine,
  UpgradeExhaust, UpgradeDrone, UpgradeTrunk, UpgradeMagnet, CompleteBlackHoleLevel, PickUpPiggyBank, UseDrone,
  UseMagnet,
  // clang-format on
};

/// Each mission under the name that analytics know: its target, and a number that is only a label. How often it has to
/// happen stands in tables/missions.txt.
enum class DailyMissionType {
  // clang-format off
  DecorateField1 = 1000, FinishedLevel1, FinishedLevel3, GetCoins300000, ClearLevel4, DecorateField6, GetCoins600000,
  SellCubes8000, UpgradeDrone4, Refuel20, UpgradeFuelTank2, UpgradeEngine2, UpgradeExhaust2, UpgradeDrone8, Refuel40,
  HelpTownspeople3, UpgradeTrunk2, UpgradeMagnet3, UpgradeFuelTank4, UpgradeEngine4, HelpTownspeople4, UpgradeExhaust4,
  HelpTownspeople5, UpgradeTrunk4, Refuel60, UpgradeMagnet4, UpgradeTrunk6, UpgradeEngine6,
  FinishedLevel4 = 2000, ClearLevel7, DecorateField7, UpgradeWheels3, SellCubes10000, DecorateField9, UpgradeBlade,
  CutCubes30000, DecorateField10, FinishedLevel6, ClearLevel8, SellCubes20000, GetCoins1000000, CutMaxRoll, Refuel50,
  UpgradeEngine5, UpgradeFuelTank5, Refuel80, UpgradeEngine8, UpgradeExhaust5, UpgradeFuelTank8, HelpTownspeople6,
  Refuel100, HelpTownspeople7, HelpTownspeople9, UpgradeExhaust8,
  GetBooster = 3000, GetCarPart, GetGems, GetCarBody, CompleteBlackHoleLevel3, PickUpPiggyBank4, UseDrone20,
  UseMagnet20, PickUpPiggyBank8, UseDrone40, UseMagnet40, CompleteBlackHoleLevel5,
  Removed = 5000,  // no longer a mission
  // clang-format on
};
template <>
inline constexpr int HighestEnumValue<DailyMissionType> = 5000;
/// What it counts. Not for Removed.
DailyMissionTarget TargetOf(DailyMissionType type);

struct DailyMissionPrize {
  DailyBonusRewardType type = DailyBonusRewardType::Coins;
  std::int64_t value = 0;  // how many; of parts and bodies their place in CarPartSettings
  CarPartType part = CarPartType::Arch;
  friend bool operator==(const DailyMissionPrize&, const DailyMissionPrize&) = default;

  static const DailyMissionPrize Unknown;  // it could not be read: another one takes its place
};
inline constexpr DailyMissionPrize DailyMissionPrize::Unknown{DailyBonusRewardType::None};

/// One mission of the player. It stays until its prize is claimed.
struct DailyMission {
  DailyMissionType type{};
  DailyMissionCost cost = DailyMissionCost::Cheap;
  DailyMissionTarget target{};  // follows from the type
  int targetValue = 1;
  int currentValue = 0;  // never more than that
  DailyMissionPrize prize;

  bool IsFinished() const { return currentValue >= targetValue; }
  int PercentMissing() const;
  void Add(int value);
  void Finish() { currentValue = targetValue; }
};

/// The player's record. In the file it has the keys and the order that old installations know.
struct DailyMissionsData {
  int targetFinishedMissionsAmount = 0;        // claimed or skipped missions that bring the main prize
  int currentFinishedMissionsAmount = 0;       // so far
  std::list<DailyMission> missions;            // they keep their address
  std::optional<DailyMissionPrize> mainPrize;  // nothing until the first missions are made
  std::array<int, 3> lastIndexes{};            // by cost: the place in its queue of the mission that came last
  bool dailyMissionsAvailable = false;         // the player has come far enough
  std::array<int, 3> missionsCycles{};         // by cost: rounds through its queue, from 1
  int stage = 0;                               // main prizes so far
  int lastGemsRewardOnBonusLevel = 0;          // only kept

  int& LastIndex(DailyMissionCost cost) { return lastIndexes[static_cast<std::size_t>(cost)]; }
  int& Cycle(DailyMissionCost cost) { return missionsCycles[static_cast<std::size_t>(cost)]; }
};

void to_json(nlohmann::ordered_json& json, const DailyMissionsData& data);
/// Brings numbers into their range; prizes that can't be read become Unknown. Throws when it is no such record.
void from_json(const nlohmann::ordered_json& json, DailyMissionsData& data);
