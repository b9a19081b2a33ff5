#include "game/basics/services/Products.h"

#include <algorithm>
#include <ranges>
#include <stdexcept>

bool ProductRow::Gives(BoosterType booster) const {
  constexpr BoosterType all[] = {BoosterType::MaxBlade, BoosterType::InfiniteCapacity,
                                 BoosterType::Magnet,   BoosterType::Drone,
                                 BoosterType::Sell,     BoosterType::AllBoosters};
  if (boosters == "All") return std::find(std::begin(all), std::end(all), booster) != std::end(all);
  return ("," + boosters + ",").find("," + std::string(EnumName(booster)) + ",") != std::string::npos;
}

bool ProductRow::BoostersCanBeOwned() const {
  if (boosters == "-") return true;
  if (!lasts) return false;
  if (boosters == "All") return true;
  return std::ranges::all_of(boosters | std::views::split(','), [](const auto& name) {
    const auto booster = EnumFromName<BoosterType>(std::string_view(name.begin(), name.end()));
    return booster && booster != BoosterType::AllBoosters && std::ranges::count(LastingBoosters, *booster) > 0;
  });
}

Products::Products(Content& content) : rows_(content.Table<ProductRow>("products")) {
  // These only name boosters that other products give.
  constexpr IAPProduct neverSold[] = {IAPProduct::BoosterMaxSpeed, IAPProduct::BoosterInfinityFuel};
  ContentFaults faults;
  for (IAPProduct product{}; !EnumName(product).empty();
       product = static_cast<IAPProduct>(static_cast<int>(product) + 1)) {
    const bool isThere = std::ranges::find(rows_, product, &ProductRow::product) != rows_.end();
    if (isThere || std::ranges::find(neverSold, product) != std::end(neverSold)) continue;
    faults.Add("tables/products.txt", 1, fmt::format("{} has no line", EnumName(product)));
  }
  faults.Throw();
}

const ProductRow& Products::Find(IAPProduct product) const {
  const auto found = std::find_if(rows_.begin(), rows_.end(), [&](const auto& row) { return row.product == product; });
  if (found == rows_.end()) throw std::out_of_range(fmt::format("{} cannot be bought", EnumName(product)));
  return *found;
}
