#pragma once
#include <optional>
#include <span>
#include <string_view>

#include "game/basics/materials/InLevelObjectType.h"

/// The looks of the sheets on roll levels. Names are used in the roll order that remote configuration can change.
enum class RollType {
  // clang-format off
  City = 0, Eggplant, Indian, Mango, Hazelnut, Onion, Penguin, Pitaya, Teddy, Weaving,
  Wool = 10, Alien, EightBit, Bacon, Bamboo, Caviar, Coffee, Doghouse, Kiwi, Lotto,
  Moss = 20, Notes, Orange, Paint, Tech, Tiles, Water, Africa, Flowers, Ghost,
  Jungle = 30, Pineapple, Planet, Sand, Shawarma, Snake, Solar, Asphalt, Grass, Wood,
  Fish = 40, Donut, Choco, IceCream, Turkey, Waffle, Watermelon, Corn, MoneyCartoon, Pizza,
  Hearts = 50, Eggs, Coins, Clay, Lava, Cheese, Crystal, Cloud, Candy, Wallpaper,
  Rice = 60, Rusty, Carpet, Cream,
  // clang-format on
};
inline constexpr int RollTypeCount = 64;

/// What ties the looks of rolls to the kinds of collectables that they yield.
namespace RollSlicingUtils {

InLevelObjectType ToInLevelObjectType(RollType type);
/// What counts a collectable in the trunk.
InLevelObjectType ToCollectedObjectType(InLevelObjectType collectable);
/// The look of that exact name, letter case included.
std::optional<RollType> TryGetRollTypeFromId(std::string_view id);
/// The 64 kinds of rolls, after the plain cube.
std::span<const InLevelObjectType> CollectableObjectTypes();
/// The order in which levels go through the looks, each once.
std::span<const RollType> DefaultRollOrder();

}  // namespace RollSlicingUtils
