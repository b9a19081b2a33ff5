#include "game/wardrobe/characters/CharacterShopData.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/base/EnumNames.h"
#include "game/basics/core/JsonValues.h"

namespace {

constexpr std::string_view NewYearItems[] = {"Hat29", "Hat30", "Head27", "Head28", "Body30", "Body31"};
constexpr std::string_view FirstItems[] = {"Hat01", "Head01", "Body01"};

void Change(std::string& active, std::string& previous, const std::string& id) {
  if (active != id) previous = std::exchange(active, id);
}

}  // namespace

std::string CharacterItemId(CharacterShopPanelMode mode, int number) {
  return fmt::format("{}{:02}", EnumName(mode), number);
}

std::string CharacterMeshAddress(const std::string& id) {
  const bool isFirst = std::ranges::find(FirstItems, id) != std::end(FirstItems);
  return fmt::format("CharacterMeshes{}/Character{}", isFirst ? "Local" : id.starts_with("Vip") ? "Vip" : "", id);
}

bool IsNewYearItem(const std::string& id) {
  return std::ranges::find(NewYearItems, id) != std::end(NewYearItems);
}

void CharacterModelData::SetActiveSkin(CharacterShopPanelMode mode, const std::string& id) {
  if (mode == CharacterShopPanelMode::None) return;
  vip = mode == CharacterShopPanelMode::Vip;
  if (mode == CharacterShopPanelMode::Hat) Change(activeHat, previousActiveHat, id);
  if (mode == CharacterShopPanelMode::Head) Change(activeHead, previousActiveHead, id);
  if (mode == CharacterShopPanelMode::Body) Change(activeBody, previousActiveBody, id);
  if (mode == CharacterShopPanelMode::Vip) Change(activeVip, previousVip, id);
}

const std::string& CharacterModelData::GetActiveSkin(CharacterShopPanelMode mode) const {
  if (mode == CharacterShopPanelMode::Head) return activeHead;
  if (mode == CharacterShopPanelMode::Body) return activeBody;
  if (mode == CharacterShopPanelMode::Vip) return activeVip;
  return activeHat;
}

void to_json(nlohmann::ordered_json& json, const CharacterShopItemsDataJsonHolder& data) {
  auto items = nlohmann::ordered_json::array();
  for (const CharacterShopItemData& item : data.CharacterShopItems) {
    items.push_back({{"type", item.type}, {"available", item.available}, {"id", item.id}});
  }
  const CharacterModelData& model = data.CharacterModelData;
  json = {{"CharacterShopItems", items},
          {"CharacterModelData",
           {{"activeHat", model.activeHat},
            {"activeHead", model.activeHead},
            {"activeBody", model.activeBody},
            {"previousActiveHat", model.previousActiveHat},
            {"previousActiveHead", model.previousActiveHead},
            {"previousActiveBody", model.previousActiveBody},
            {"vip", model.vip},
            {"activeVip", model.activeVip},
            {"previousVip", model.previousVip}}}};
}

void from_json(const nlohmann::ordered_json& json, CharacterShopItemsDataJsonHolder& data) {
  for (const auto& item : json.at("CharacterShopItems")) {
    CharacterShopItemData read;
    TakeMember(item, "type", read.type);
    TakeMember(item, "available", read.available);
    TakeMember(item, "id", read.id);
    if (!read.type.empty() && !read.id.empty()) data.CharacterShopItems.push_back(std::move(read));
  }
  const auto found = json.find("CharacterModelData");
  if (found == json.end()) return;
  CharacterModelData& model = data.CharacterModelData;
  TakeMember(*found, "activeHat", model.activeHat);
  TakeMember(*found, "activeHead", model.activeHead);
  TakeMember(*found, "activeBody", model.activeBody);
  TakeMember(*found, "previousActiveHat", model.previousActiveHat);
  TakeMember(*found, "previousActiveHead", model.previousActiveHead);
  TakeMember(*found, "previousActiveBody", model.previousActiveBody);
  TakeMember(*found, "vip", model.vip);
  TakeMember(*found, "activeVip", model.activeVip);
  TakeMember(*found, "previousVip", model.previousVip);
}

void MigrateCharacterShopItems(CharacterShopItemsDataJsonHolder& data) {
  auto& items = data.CharacterShopItems;
  const bool isNew = items.empty();
  for (const auto& [mode, count] : CharacterShopCollections) {
    const std::string type(EnumName(mode));
    for (int number = 1; number <= count; ++number) {
      const std::string id = CharacterItemId(mode, number);
      if (std::ranges::find(items, id, &CharacterShopItemData::id) != items.end()) continue;
      items.push_back({type, isNew && std::ranges::find(FirstItems, id) != std::end(FirstItems), id});
    }
  }

  const CharacterModelData first;
  using Model = CharacterModelData;
  for (const auto worn :
       {&Model::activeHat, &Model::activeHead, &Model::activeBody, &Model::activeVip, &Model::previousActiveHat,
        &Model::previousActiveHead, &Model::previousActiveBody, &Model::previousVip}) {
    std::string& id = data.CharacterModelData.*worn;
    if (std::ranges::find(items, id, &CharacterShopItemData::id) == items.end()) id = first.*worn;
  }
}
