#pragma once
#include <array>
#include <list>
#include <nlohmann/json_fwd.hpp>
#include <optional>

#include "engine/base/EnumNames.h"
#include "game/journey/rewards/DailyBonusReward.h"
#include "game/level/ground/CarParts.h"

// The numbers of costs and types stand in saved games: they never change.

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
/// happen stands in tables/missions.txt. A new one gets the next number of its group.
enum class DailyMissionType {
  // clang-format off
  DecorateField1 = 1000, FinishedLevel1 = 1001, FinishedLevel3 = 1002, GetCoins300000 = 1003, ClearLevel4 = 1004,
  DecorateField6 = 1005, GetCoins600000 = 1006, SellCubes8000 = 1007, UpgradeDrone4 = 1008, Refuel20 = 1009,
  UpgradeFuelTank2 = 1010, UpgradeEngine2 = 1011, UpgradeExhaust2 = 1012, UpgradeDrone8 = 1013, Refuel40 = 1014,
  HelpTownspeople3 = 1015, UpgradeTrunk2 = 1016, UpgradeMagnet3 = 1017, UpgradeFuelTank4 = 1018, UpgradeEngine4 = 1019,
  HelpTownspeople4 = 1020, UpgradeExhaust4 = 1021, HelpTownspeople5 = 1022, UpgradeTrunk4 = 1023, Refuel60 = 1024,
  UpgradeMagnet4 = 1025, UpgradeTrunk6 = 1026, UpgradeEngine6 = 1027,
  FinishedLevel4 = 2000, ClearLevel7 = 2001, DecorateField7 = 2002, UpgradeWheels3 = 2003, SellCubes10000 = 2004,
  DecorateField9 = 2005, UpgradeBlade = 2006, CutCubes30000 = 2007, DecorateField10 = 2008, FinishedLevel6 = 2009,
  ClearLevel8 = 2010, SellCubes20000 = 2011, GetCoins1000000 = 2012, CutMaxRoll = 2013, Refuel50 = 2014,
  UpgradeEngine5 = 2015, UpgradeFuelTank5 = 2016, Refuel80 = 2017, UpgradeEngine8 = 2018, UpgradeExhaust5 = 2019,
  UpgradeFuelTank8 = 2020, HelpTownspeople6 = 2021, Refuel100 = 2022, HelpTownspeople7 = 2023, HelpTownspeople9 = 2024,
  UpgradeExhaust8 = 2025,
  GetBooster = 3000, GetCarPart = 3001, GetGems = 3002, GetCarBody = 3003, CompleteBlackHoleLevel3 = 3004,
  PickUpPiggyBank4 = 3005, UseDrone20 = 3006, UseMagnet20 = 3007, PickUpPiggyBank8 = 3008, UseDrone40 = 3009,
  UseMagnet40 = 3010, CompleteBlackHoleLevel5 = 3011,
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
