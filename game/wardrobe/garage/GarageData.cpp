#include "game/wardrobe/garage/GarageData.h"

#include <algorithm>
#include <stdexcept>

#include "game/basics/core/JsonValues.h"

namespace {

using Json = nlohmann::ordered_json;

bool IsSame(std::string_view a, std::string_view b) {
  return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                    [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}

void Take(const Json& json, GarageItemData& item);
void Take(const Json& json, GarageCategoryData& category);
void Take(const Json& json, CollectedPartInLevel& level);
template <class T>
void Take(const Json& json, std::vector<T>& list);
template <class T>
void Take(const Json& json, T& value);

/// A member under its name, or the one that it had in old installations. What is missing keeps its default.
template <class T>
bool Read(const Json& json, std::string_view name, std::string_view oldName, T& value) {
  for (const auto& [key, found] : json.items()) {
    if (found.is_null() || !(IsSame(key, name) || IsSame(key, oldName))) continue;
    Take(found, value);
    return true;
  }
  return false;
}

void Take(const Json& json, GarageItemData& item) {
  Read(json, "Index", "", item.index);
  Read(json, "IsAcquired", "isAvailable", item.isAvailable);
  Read(json, "IsShown", "", item.isShown);
  Read(json, "OnField", "", item.onField);
  Read(json, "CostType", "", item.costType);
  Read(json, "IsReward", "", item.isReward);
  Read(json, "Type", "", item.type);
}
void Take(const Json& json, GarageCategoryData& category) {
  Read(json, "Items", "", category.items);
  Read(json, "IsSelected", "", category.isSelected);
  Read(json, "SelectedIndex", "", category.selectedIndex);
  Read(json, "AllSimpleItemsAcquired", "allItemAvailable", category.allItemAvailable);
}
void Take(const Json& json, CollectedPartInLevel& level) {
  Read(json, "LevelIndex", "", level.levelIndex);
  Read(json, "AmountCollectedParts", "", level.amountCollectedParts);
  Read(json, "LastPart", "lastDetail", level.lastDetail);
  Read(json, "LastPartCost", "lastCost", level.lastCost);
}
template <class T>
void Take(const Json& json, std::vector<T>& list) {
  if (!json.is_array()) return;
  for (const Json& entry : json) Take(entry, list.emplace_back());
}
template <class T>
void Take(const Json& json, T& value) {
  TakeValue(json, value);
}

Json Write(const GarageCategoryData& category) {
  Json items = Json::array();
  for (const GarageItemData& item : category.items) {
    items.push_back({{"Index", item.index},
                     {"IsAcquired", item.isAvailable},
                     {"IsShown", item.isShown},
                     {"OnField", item.onField},
                     {"CostType", static_cast<int>(item.costType)},
                     {"IsReward", item.isReward},
                     {"Type", static_cast<int>(item.type)}});
  }
  return {{"Items", std::move(items)},
          {"IsSelected", category.isSelected},
          {"SelectedIndex", category.selectedIndex},
          {"AllSimpleItemsAcquired", category.allItemAvailable}};
}

}  // namespace

void to_json(Json& json, const GarageData& data) {
  Json levels = Json::array();
  for (const CollectedPartInLevel& level : data.collectedPartsInLevel) {
    levels.push_back({{"LevelIndex", level.levelIndex},
                      {"AmountCollectedParts", level.amountCollectedParts},
                      {"LastPart", static_cast<int>(level.lastDetail)},
                      {"LastPartCost", static_cast<int>(level.lastCost)}});
  }
  json = {{"CollectedPartsInLevel", std::move(levels)},
          {"NextPartInField", static_cast<int>(data.nextPartInField)},
          {"NextCostPartInField", static_cast<int>(data.nextCostPartInField)},
          {"Arches", Write(data.arches)},
          {"Pipes", Write(data.pipes)},
          {"AllSimpleItemsAcquired", data.allItemAvailable},
          {"GarageAvailable", data.garageAvailable},
          {"GuideShown", data.guideShown}};
}

void from_json(const Json& json, GarageData& data) {
  Read(json, "CollectedPartsInLevel", "", data.collectedPartsInLevel);
  Read(json, "NextPartInField", "", data.nextPartInField);
  Read(json, "NextCostPartInField", "", data.nextCostPartInField);
  const bool isWhole = Read(json, "Arches", "", data.arches) && Read(json, "Pipes", "", data.pipes);
  if (!isWhole) throw std::runtime_error("The garage's record lacks arches or pipes");
  Read(json, "AllSimpleItemsAcquired", "allItemAvailable", data.allItemAvailable);
  Read(json, "GarageAvailable", "", data.garageAvailable);
  Read(json, "GuideShown", "", data.guideShown);
}

void MigrateGarageData(GarageData& data, const CarPartSettings& parts) {
  for (const CarPartType type : {CarPartType::Arch, CarPartType::Pipe}) {
    GarageCategoryData& category = data.Category(type);
    const auto& looks = parts.Parts(type);
    if (category.items.size() < looks.size()) {
      category.items.resize(looks.size());
      for (std::size_t i = 0; i < looks.size(); ++i) category.items[i].costType = looks[i].costType;
    }
    for (std::size_t i = 0; i < category.items.size(); ++i) {
      category.items[i].index = static_cast<int>(i);
      category.items[i].type = type;
    }
    const bool isThere = category.selectedIndex >= 0 && category.selectedIndex < static_cast<int>(looks.size());
    if (!isThere || !category.isSelected) {
      category.isSelected = false;
      category.selectedIndex = 0;
    }
  }
}
