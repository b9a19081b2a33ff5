#include "game/basics/materials/CubesCuttingUtils.h"

#include <array>
#include <string>

namespace CubesCuttingUtils {
namespace {

constexpr int Count = CubesTypeCount;

constexpr std::array<InLevelObjectType, Count> MakeCollectableTypes() {
  std::array<InLevelObjectType, Count> types{};
  std::size_t next = 0;
  for (const auto& [first, last] : {std::pair{64, 82}, {118, 133}, {176, 185}, {206, 215}}) {
    for (int value = first; value <= last; ++value) types[next++] = static_cast<InLevelObjectType>(value);
  }
  return types;
}
constexpr std::array<InLevelObjectType, Count> CollectableTypes = MakeCollectableTypes();

constexpr std::array<CubesType, Count> MakeDefaultOrder() {
  using enum CubesType;
  std::array<CubesType, Count> order{Craft, BlueGuy, Burger, Watermelon, Corn, Bricks, Glow, Alphabet, Bush, Studs,
                                     Key,   Cheese,  Book,   Smile,      Ice,  Box,    Gift, TV,       Safe};
  std::size_t next = 19;
  for (int value = 0; value <= 9; ++value) order[next++] = static_cast<CubesType>(value);
  for (int value = 11; value <= 36; ++value) order[next++] = static_cast<CubesType>(value);
  return order;
}
constexpr std::array<CubesType, Count> DefaultOrder = MakeDefaultOrder();

/// A look and its collectable share their name; some collectables carry the word Cube before it.
std::array<InLevelObjectType, Count> MakeConversions() {
  std::array<InLevelObjectType, Count> conversions{};
  for (int value = 0; value < Count; ++value) {
    const auto type = static_cast<CubesType>(value);
    const std::string name(type == CubesType::Bricks ? "Brick" : EnumName(type));
    for (const InLevelObjectType kind : CollectableTypes) {
      const std::string_view kindName = EnumName(kind);
      if (kindName == "Collectable" + name || kindName == "CollectableCube" + name) {
        conversions[static_cast<std::size_t>(value)] = kind;
      }
    }
  }
  return conversions;
}

}  // namespace

std::span<const InLevelObjectType> CollectableObjectTypes() {
  return CollectableTypes;
}
std::span<const CubesType> DefaultCubesOrder() {
  return DefaultOrder;
}

InLevelObjectType ToInLevelObjectType(CubesType type) {
  static const std::array<InLevelObjectType, Count> conversions = MakeConversions();
  return conversions[static_cast<std::size_t>(type)];
}

std::optional<CubesType> TryGetCubeTypeFromId(std::string_view id) {
  return EnumFromName<CubesType>(id);
}

}  // namespace CubesCuttingUtils
