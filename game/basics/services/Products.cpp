#include "game/basics/services/Products.h"

#include <algorithm>
#include <stdexcept>

bool ProductRow::Gives(BoosterType booster) const {
  constexpr BoosterType all[] = {BoosterType::MaxBlade, BoosterType::InfiniteCapacity,
                                 BoosterType::Magnet,   BoosterType::Drone,
                                 BoosterType::Sell,     BoosterType::AllBoosters};
  if (boosters == "All") return std::find(std::begin(all), std::end(all), booster) != std::end(all);
  return ("," + boosters + ",").find("," + std::string(EnumName(booster)) + ",") != std::string::npos;
}

const ProductRow& Products::Find(IAPProduct product) const {
  const auto found = std::find_if(rows_.begin(), rows_.end(), [&](const auto& row) { return row.product == product; });
  if (found == rows_.end()) throw std::out_of_range(fmt::format("{} cannot be bought", EnumName(product)));
  return *found;
}
