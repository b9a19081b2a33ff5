#include "game/wardrobe/carshop/CarShopBodyData.h"

#include <optional>

#include "game/basics/core/JsonValues.h"

void to_json(nlohmann::ordered_json& json, const CarShopBodyInfo& info) {
  json = {{"isActive", info.isActive},
          {"isBought", info.isBought},
          {"price", info.price},
          {"isVip", info.isVip},
          {"costType", static_cast<int>(info.costType)},
          {"isHidden", info.isHidden},
          {"isShownInSpecialOffer", info.isShownInSpecialOffer},
          {"Free", info.Free}};
}
void from_json(const nlohmann::ordered_json& json, CarShopBodyInfo& info) {
  info = {};
  TakeMember(json, "isActive", info.isActive);
  TakeMember(json, "isBought", info.isBought);
  TakeMember(json, "price", info.price, 0);
  TakeMember(json, "isVip", info.isVip);
  TakeMember(json, "costType", info.costType);
  TakeMember(json, "isHidden", info.isHidden);
  TakeMember(json, "isShownInSpecialOffer", info.isShownInSpecialOffer);
  TakeMember(json, "Free", info.Free);
}
void to_json(nlohmann::ordered_json& json, const CarShopBodyData& data) {
  json = {{"carShopBodyInfos", data.carShopBodyInfos}};
}
void from_json(const nlohmann::ordered_json& json, CarShopBodyData& data) {
  json.at("carShopBodyInfos").get_to(data.carShopBodyInfos);
}

int CarShopSettings::PriceAt(int place) const {
  const int last = static_cast<int>(prices.size()) - 1;
  return place <= last ? prices[static_cast<std::size_t>(place)] : prices.back() + additionalCost * (place - last);
}

namespace {

/// Records of up to so many bodies are of the first layout. Since then bodies have only been added, at the end.
constexpr std::size_t FirstLayoutSize = 58;

/// Where a body of the first layout stands now.
std::optional<int> NewIndex(int old) {
  if (old < 24 || (old >= 25 && old < 40)) return old;
  if (old >= 48 && old < 58) return DailyMissionsBodiesReward::Indexes[old - 48];
  return std::nullopt;
}

bool CheckHidden(CarPartCostType costType, int index) {
  return costType == CarPartCostType::Exclusive && !DailyMissionsBodiesReward::IsDailyMissionsCarBody(index);
}

/// Body 2 is the guide's gift, so all later ones cost what their predecessor would.
int NewPrice(int index, const CarShopSettings& settings) {
  return index == 0 || index == 2 ? 0 : settings.PriceAt(index == 1 ? 1 : index - 1);
}

}  // namespace

CarShopBodyData CreateCarShopBodyData(const CarPartSettings& parts, const CarShopSettings& settings) {
  CarShopBodyData data;
  for (int i = 0; i < static_cast<int>(parts.bodies.size()); ++i) {
    const CarPartCostType costType = parts.bodies[static_cast<std::size_t>(i)].costType;
    data.carShopBodyInfos.push_back(
        {.price = NewPrice(i, settings), .costType = costType, .isHidden = CheckHidden(costType, i)});
  }
  data.carShopBodyInfos[0].isActive = data.carShopBodyInfos[0].isBought = true;
  return data;
}

int CarShopDataChecker::MigrateData(CarShopBodyData& data, int bodyInUse, const CarPartSettings& parts,
                                    const CarShopSettings& settings) {
  const std::vector<CarShopBodyInfo> old = std::exchange(data.carShopBodyInfos, {});
  std::vector<CarShopBodyInfo>& infos = data.carShopBodyInfos;
  const bool isFirstLayout = old.size() <= FirstLayoutSize;
  for (int i = 0; i < static_cast<int>(parts.bodies.size()); ++i) {
    const CarPartCostType costType = parts.bodies[static_cast<std::size_t>(i)].costType;
    // Players of the first layout pay what stands at the body's own place in the list.
    const int price = !isFirstLayout                          ? NewPrice(i, settings)
                      : costType == CarPartCostType::Standard ? settings.PriceAt(i)
                                                              : 0;
    infos.push_back({.price = price, .costType = costType, .isHidden = CheckHidden(costType, i)});
  }
  const auto find = [&](int index) -> CarShopBodyInfo* {
    const std::optional<int> place = isFirstLayout ? NewIndex(index) : index;
    return place && *place >= 0 && *place < static_cast<int>(infos.size()) ? &infos[static_cast<std::size_t>(*place)]
                                                                           : nullptr;
  };
  for (int i = 0; i < static_cast<int>(old.size()); ++i) {
    CarShopBodyInfo* info = find(i);
    if (!info) continue;
    const CarShopBodyInfo& before = old[static_cast<std::size_t>(i)];
    info->isBought = before.isBought;
    if (isFirstLayout) continue;
    info->isHidden = before.isHidden;
    if (info->costType == before.costType) info->price = before.price;  // of another kind it had none
  }
  CarShopBodyInfo* worn = find(bodyInUse);
  if (!worn || !worn->isBought) worn = &infos[0];
  worn->isActive = worn->isBought = true;
  return static_cast<int>(worn - infos.data());
}
