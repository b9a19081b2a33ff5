#pragma once
#include <nlohmann/json.hpp>
#include <optional>
#include <vector>

#include "game/level/ground/CarParts.h"

/// What the player's record says of one arch or pipe.
struct GarageItemData {
  int index = 0;             // its place in CarPartSettings
  bool isAvailable = false;  // owned
  bool isShown = false;      // has been offered on a level, in this round of offers
  bool onField = false;      // has lain on a level
  CarPartCostType costType = CarPartCostType::Standard;
  bool isReward = false;  // drawn as a prize: it is never drawn again
  CarPartType type = CarPartType::Arch;
};

/// All arches, or all pipes.
struct GarageCategoryData {
  std::vector<GarageItemData> items;
  bool isSelected = false;  // one of them is worn
  int selectedIndex = 0;
  bool allItemAvailable = false;  // nothing is left to buy or to find

  GarageItemData& At(int index) { return items.at(static_cast<std::size_t>(index)); }
  const GarageItemData& At(int index) const { return items.at(static_cast<std::size_t>(index)); }
  std::optional<int> Selected() const { return isSelected ? std::optional(selectedIndex) : std::nullopt; }
};

/// What was found on one level.
struct CollectedPartInLevel {
  int levelIndex = 0;
  int amountCollectedParts = 0;  // that the player has kept
  CarPartType lastDetail = CarPartType::Arch;
  CarPartCostType lastCost = CarPartCostType::Standard;
};

/// The player's arches and pipes, in the order of CarPartSettings.
struct GarageData {
  std::vector<CollectedPartInLevel> collectedPartsInLevel;
  CarPartType nextPartInField = CarPartType::Arch;  // what a level is to have next
  CarPartCostType nextCostPartInField = CarPartCostType::Standard;
  GarageCategoryData arches, pipes;
  bool allItemAvailable = false;
  bool garageAvailable = false;  // parts may lie on levels
  bool guideShown = false;

  GarageCategoryData& Category(CarPartType type) { return type == CarPartType::Arch ? arches : pipes; }
  const GarageCategoryData& Category(CarPartType type) const { return type == CarPartType::Arch ? arches : pipes; }
};

void to_json(nlohmann::ordered_json& json, const GarageData& data);
/// Also reads the record of old installations, which had other names. Throws when it is no such record.
void from_json(const nlohmann::ordered_json& json, GarageData& data);

/// Brings the record to the parts that the game has now, and to sense. What is owned stays owned, and nothing is taken
/// out. An empty record becomes a new player's.
void MigrateGarageData(GarageData& data, const CarPartSettings& parts);
