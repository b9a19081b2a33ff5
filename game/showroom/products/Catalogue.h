#pragma once
#include <string>
#include <vector>

#include "engine/content/Content.h"
#include "game/basics/core/KeyValueStore.h"
#include "game/basics/localization/SceneTexts.h"

namespace Kit {

/// An item of the catalogue: something that the vehicle or the figure can wear.
struct Product {
  enum class Look { Body, Arch, Pipe, Outfit };
  int id = 0;
  std::string groupId;  // what it is sold with
  std::string typeId;   // what it is worn as: one of each type
  Look look = Look::Body;
  int number = 0;                           // in the game's own list of these
  bool isBought = false, isActive = false;  // for a new player
  FIELDS(id, groupId, typeId, look, number, isBought, isActive)
};

/// settings/kitCatalogue.xml
struct CatalogueSettings {
  struct Group {
    std::string id;
    TextKey title;
    int startCost = 0, costStep = 0, maxCost = 0;  // gems; it grows with each purchase
    FIELDS(id, title, startCost, costStep, maxCost)
  };
  std::vector<Group> groups;
  std::vector<Product> products;
  FIELDS(groups, products)
  RULES(!groups.empty(), !products.empty(), HasOwnKeys(products))

  /// No two products share what they are kept under.
  static bool HasOwnKeys(const std::vector<Product>& products);
};

/// What there is, what the player owns of it and wears, and what the next one costs.
class ProductsContainer {
 public:
  ProductsContainer(CatalogueSettings& settings, KeyValueStore& store, ILocalizedGame& texts);
  ProductsContainer(const ProductsContainer&) = delete;

  const std::vector<CatalogueSettings::Group>& Groups() const { return settings_.groups; }
  const std::vector<Product>& Products() const { return settings_.products; }
  /// Null when there is none with this id.
  const Product* Find(int id) const;
  bool IsBought(const Product& product) const;
  bool IsActive(const Product& product) const;
  /// Raises the price of its group.
  void SetBought(const Product& product);
  /// Takes off what else is worn in its place.
  void SetActive(const Product& product);
  int GetCost(std::string_view groupId) const;
  std::string GetGroupTitle(std::string_view groupId) const;

 private:
  const CatalogueSettings::Group* FindGroup(std::string_view id) const;
  /// In a group, `otherwise` when nothing is kept of it.
  int CountPurchases(std::string_view groupId, int otherwise) const;
  void Seed();
  CatalogueSettings& settings_;
  KeyValueStore& store_;
  ILocalizedGame& texts_;
};

}  // namespace Kit
