#include "game/basics/materials/RollTypes.h"

#include <array>
#include <string>
#include <vector>

namespace RollSlicingUtils {
namespace {

constexpr int FirstInOrder = static_cast<int>(RollType::Asphalt);

InLevelObjectType KindNamed(const std::string& name) {
  return *EnumFromName<InLevelObjectType>(name);
}

}  // namespace

InLevelObjectType ToInLevelObjectType(RollType type) {
  return KindNamed("Collectable" + std::string(EnumName(type)));
}

InLevelObjectType ToCollectedObjectType(InLevelObjectType collectable) {
  return KindNamed("Collected" + std::string(EnumName(collectable).substr(std::string_view("Collectable").size())));
}

std::optional<RollType> TryGetRollTypeFromId(std::string_view id) {
  return EnumFromName<RollType>(id);
}

std::span<const InLevelObjectType> CollectableObjectTypes() {
  static const std::vector<InLevelObjectType> types = [] {
    std::vector<InLevelObjectType> all{InLevelObjectType::CollectableCube};
    for (const auto& [first, last] : {std::pair{10, 36}, {134, 149}, {186, 195}, {226, 236}}) {
      for (int value = first; value <= last; ++value) all.push_back(static_cast<InLevelObjectType>(value));
    }
    return all;
  }();
  return types;
}

std::span<const RollType> DefaultRollOrder() {
  static constexpr std::array<RollType, RollTypeCount> order = [] {
    std::array<RollType, RollTypeCount> all{};
    for (int i = 0; i < RollTypeCount; ++i)
      all[static_cast<std::size_t>(i)] = static_cast<RollType>((FirstInOrder + i) % RollTypeCount);
    return all;
  }();
  return order;
}

}  // namespace RollSlicingUtils
