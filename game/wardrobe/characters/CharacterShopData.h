#pragma once
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

/// The character shop's collections and tabs. Their names stand in the player's record. A VIP outfit is a whole figure;
/// everybody else wears one of each of the others.
enum class CharacterShopPanelMode { Hat = 0, Head = 1, Body = 2, Vip = 3, None = 4 };

struct CharacterShopCollection {
  CharacterShopPanelMode mode;
  int count;
};
/// In the order of the player's record.
inline constexpr CharacterShopCollection CharacterShopCollections[] = {{CharacterShopPanelMode::Body, 31},
                                                                       {CharacterShopPanelMode::Hat, 30},
                                                                       {CharacterShopPanelMode::Head, 28},
                                                                       {CharacterShopPanelMode::Vip, 15}};

/// "Hat07": of the seventh hat. Saves know items by it, and so do the files of their models.
std::string CharacterItemId(CharacterShopPanelMode mode, int number);
/// Where its model is fetched. What a new player wears came with the game.
std::string CharacterMeshAddress(const std::string& id);
/// Seasonal things come last in a random draw.
bool IsNewYearItem(const std::string& id);

/// What the player's record says of one item. The file keeps these names and their order, as all below.
struct CharacterShopItemData {
  std::string type;  // name of its collection
  bool available = false;
  std::string id;
};

/// What the player's figure wears, and wore before.
struct CharacterModelData {
  std::string activeHat = "Hat01", activeHead = "Head01", activeBody = "Body01";
  std::string previousActiveHat = "Hat01", previousActiveHead = "Head01", previousActiveBody = "Body01";
  bool vip = false;  // the outfit instead of hat, head and body
  std::string activeVip = "Vip01";
  std::string previousVip = "Vip01";  // or the one that was only looked at

  void SetActiveSkin(CharacterShopPanelMode mode, const std::string& id);
  const std::string& GetActiveSkin(CharacterShopPanelMode mode) const;
};

struct CharacterShopItemsDataJsonHolder {
  std::vector<CharacterShopItemData> CharacterShopItems;
  ::CharacterModelData CharacterModelData;
};
void to_json(nlohmann::ordered_json& json, const CharacterShopItemsDataJsonHolder& data);
/// Throws when there is no list of items.
void from_json(const nlohmann::ordered_json& json, CharacterShopItemsDataJsonHolder& data);

/// Adds the items that the record lacks: all of them for a new player, who owns one hat, one head and one body. The
/// figure takes off what does not exist.
void MigrateCharacterShopItems(CharacterShopItemsDataJsonHolder& data);
