#include "game/showroom/products/Catalogue.h"

#include <algorithm>
#include <set>

#include "game/basics/localization/Texts.h"

namespace Kit {
namespace {

constexpr std::string_view FirstTime = "FirstTimeShopOpened";  // 1 until a new player has got the first items

std::string BoughtKey(const Product& product) {
  return fmt::format("{}{}Bought", product.groupId, product.id);
}
std::string ActiveKey(std::string_view typeId, int id) {
  return fmt::format("{}{}Active", typeId, id);
}
std::string StepKey(std::string_view groupId) {
  return fmt::format("{}CostStep", groupId);
}

}  // namespace

bool CatalogueSettings::HasOwnKeys(const std::vector<Product>& products) {
  std::set<std::string> keys;
  std::set<int> ids;
  return std::ranges::all_of(products, [&](const Product& product) {
    return ids.insert(product.id).second && keys.insert(BoughtKey(product)).second &&
           keys.insert(ActiveKey(product.typeId, product.id)).second;
  });
}

ProductsContainer::ProductsContainer(CatalogueSettings& settings, KeyValueStore& store, ILocalizedGame& texts)
    : settings_(settings), store_(store), texts_(texts) {
  if (store_.GetInt(FirstTime, 1) == 1) Seed();
}

void ProductsContainer::Seed() {
  for (const Product& product : Products()) {
    store_.SetInt(BoughtKey(product), product.isBought);
    if (product.isActive) store_.SetInt(ActiveKey(product.typeId, product.id), 1);
  }
  for (const CatalogueSettings::Group& group : Groups()) store_.SetInt(StepKey(group.id), 0);
  store_.SetInt(FirstTime, 0);
}

const CatalogueSettings::Group* ProductsContainer::FindGroup(std::string_view id) const {
  const auto found = std::ranges::find(Groups(), id, &CatalogueSettings::Group::id);
  return found == Groups().end() ? nullptr : &*found;
}
int ProductsContainer::CountPurchases(std::string_view groupId, int otherwise) const {
  constexpr int most = 9999;  // whatever a saved game says
  return std::clamp(store_.GetInt(StepKey(groupId), otherwise), 0, most);
}
const Product* ProductsContainer::Find(int id) const {
  const auto found = std::ranges::find(Products(), id, &Product::id);
  return found == Products().end() ? nullptr : &*found;
}
bool ProductsContainer::IsBought(const Product& product) const {
  return store_.GetInt(BoughtKey(product)) == 1;
}
bool ProductsContainer::IsActive(const Product& product) const {
  return store_.GetInt(ActiveKey(product.typeId, product.id)) == 1;
}

void ProductsContainer::SetBought(const Product& product) {
  if (!FindGroup(product.groupId)) return;
  store_.SetInt(StepKey(product.groupId), CountPurchases(product.groupId, 1) + 1);
  store_.SetInt(BoughtKey(product), 1);
}
void ProductsContainer::SetActive(const Product& product) {
  for (const Product& other : Products()) store_.SetInt(ActiveKey(product.typeId, other.id), other.id == product.id);
}

int ProductsContainer::GetCost(std::string_view groupId) const {
  const CatalogueSettings::Group* group = FindGroup(groupId);
  if (!group) return 0;
  return std::min(group->startCost + group->costStep * CountPurchases(groupId, 0), group->maxCost);
}
std::string ProductsContainer::GetGroupTitle(std::string_view groupId) const {
  const CatalogueSettings::Group* group = FindGroup(groupId);
  return group ? *texts_.Find(group->title.name) : "Unknown group";
}

}  // namespace Kit
