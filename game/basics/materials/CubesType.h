#pragma once
#include "engine/base/EnumNames.h"
#include "game/basics/materials/InLevelObjectType.h"

/// The looks of cubes. Names are used in the cube order that remote configuration can change, and name their textures.
enum class CubesType {
  // clang-format off
  Basketball = 0, Broccoli, Circles, Fireplace, Hourglass, Icecreamcone, Lamp, Medicine, Soccer, Wall,
  BlueGuy = 10, Aquarium, Cactus, Chess, Chest, Cocktail, Dice, Dog, Handheld, Hay,
  Muffin = 20, Portal, Rainbow, Robot, Puzzle, Soda, Speaker, Battery, Cage, Cake,
  Container = 30, Gas, Lantern, Log, Nightstand, Thread, Washer, Craft, Burger, Watermelon,
  Corn = 40, Bricks, Glow, Alphabet, Bush, Studs, Key, Cheese, Book, Smile,
  Ice = 50, Box, Gift, TV, Safe,
  // clang-format on
};
inline constexpr int CubesTypeCount = 55;
