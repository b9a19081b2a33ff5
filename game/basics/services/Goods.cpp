#include "game/basics/services/Goods.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/base/EnumNames.h"

void to_json(nlohmann::json& json, const Good& good) {
  json = {{"kind", EnumName(good.kind)}, {"number", good.number}, {"name", good.name}};
}
void from_json(const nlohmann::json& json, Good& good) {
  const auto kind = EnumFromName<Good::Kind>(json.at("kind").get<std::string>());
  if (!kind) throw std::out_of_range("kind");
  constexpr double most = 1e15;
  good = {*kind, std::clamp(json.at("number").get<double>(), 0., most), json.at("name").get<std::string>()};
}

Goods TakeOut(Goods& goods, Good::Kind kind) {
  const auto taken =
      std::stable_partition(goods.begin(), goods.end(), [kind](const Good& good) { return good.kind != kind; });
  const Goods found(taken, goods.end());
  goods.erase(taken, goods.end());
  return found;
}
