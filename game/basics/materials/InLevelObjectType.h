#pragma once
#include "engine/base/EnumNames.h"

/// Every kind of object that a level makes, moves and saves. The numbers stand in saved games.
/// Palettes are flat square blocks of cubes. Collectables lie on the level or in the trunk; the kinds that begin with
/// Collected only count what is in the trunk.
enum class InLevelObjectType {
  // clang-format off
  Palette4096 = 0, Palette1024, Palette256, Palette64, Palette16, Palette4, Cube, CollectableCube, CollectedCube,
  Character,
  CollectableAsphalt = 10, CollectableCarpet, CollectableChoco, CollectableCoins, CollectableCorn, CollectableDonut,
  CollectableFish, CollectableGrass, CollectableHearts, CollectableIceCream, CollectableMoneyCartoon, CollectableRice,
  CollectableTurkey, CollectableWaffle, CollectableWood, CollectableCandy, CollectableCheese, CollectableClay,
  CollectableCloud, CollectableCrystal, CollectableEggs, CollectableLava, CollectablePizza, CollectableRusty,
  CollectableWallpaper, CollectableWatermelon, CollectableCream,
  CollectedAsphalt = 37, CollectedCarpet, CollectedChoco, CollectedCoins, CollectedCorn, CollectedDonut,
  CollectedFish, CollectedGrass, CollectedHearts, CollectedIceCream, CollectedMoneyCartoon, CollectedRice,
  CollectedTurkey, CollectedWaffle, CollectedWood, CollectedCandy, CollectedCheese, CollectedClay, CollectedCloud,
  CollectedCrystal, CollectedEggs, CollectedLava, CollectedPizza, CollectedRusty, CollectedWallpaper,
  CollectedWatermelon, CollectedCream,
  CollectableCubeAlphabet = 64, CollectableCubeBlueGuy, CollectableCubeBook, CollectableCubeBox, CollectableCubeBrick,
  CollectableCubeBurger, CollectableCubeBush, CollectableCubeCheese, CollectableCubeCorn, CollectableCubeCraft,
  CollectableCubeGift, CollectableCubeGlow, CollectableCubeIce, CollectableCubeKey, CollectableCubeStuds,
  CollectableCubeSafe, CollectableCubeSmile, CollectableCubeTV, CollectableCubeWatermelon,
  CollectedCubeAlphabet = 83, CollectedCubeBlueGuy, CollectedCubeBook, CollectedCubeBox, CollectedCubeBrick,
  CollectedCubeBurger, CollectedCubeBush, CollectedCubeCheese, CollectedCubeCorn, CollectedCubeCraft,
  CollectedCubeGift, CollectedCubeGlow, CollectedCubeIce, CollectedCubeKey, CollectedCubeStuds, CollectedCubeSafe,
  CollectedCubeSmile, CollectedCubeTV, CollectedCubeWatermelon,
  CollectedCubeAquarium = 102, CollectedCubeCactus, CollectedCubeChess, CollectedCubeChest, CollectedCubeCocktail,
  CollectedCubeDice, CollectedCubeDog, CollectedCubeHandheld, CollectedCubeHay, CollectedCubeMuffin,
  CollectedCubePortal, CollectedCubeRainbow, CollectedCubeRobot, CollectedCubePuzzle, CollectedCubeSoda,
  CollectedCubeSpeaker,
  CollectableCubeAquarium = 118, CollectableCubeCactus, CollectableCubeChess, CollectableCubeChest,
  CollectableCubeCocktail, CollectableCubeDice, CollectableCubeDog, CollectableCubeHandheld, CollectableCubeHay,
  CollectableCubeMuffin, CollectableCubePortal, CollectableCubeRainbow, CollectableCubeRobot, CollectableCubePuzzle,
  CollectableCubeSoda, CollectableCubeSpeaker,
  CollectableEightBit = 134, CollectableAlien, CollectableBacon, CollectableBamboo, CollectableCaviar,
  CollectableCoffee, CollectableDoghouse, CollectableKiwi, CollectableLotto, CollectableMoss, CollectableNotes,
  CollectableOrange, CollectablePaint, CollectableTech, CollectableTiles, CollectableWater,
  CollectedEightBit = 150, CollectedAlien, CollectedBacon, CollectedBamboo, CollectedCaviar, CollectedCoffee,
  CollectedDoghouse, CollectedKiwi, CollectedLotto, CollectedMoss, CollectedNotes, CollectedOrange, CollectedPaint,
  CollectedTech, CollectedTiles, CollectedWater,
  CollectedBattery = 166, CollectedCage, CollectedCake, CollectedContainer, CollectedGas, CollectedLantern,
  CollectedLog, CollectedNightstand, CollectedThread, CollectedWasher,
  CollectableBattery = 176, CollectableCage, CollectableCake, CollectableContainer, CollectableGas,
  CollectableLantern, CollectableLog, CollectableNightstand, CollectableThread, CollectableWasher,
  CollectableAfrica = 186, CollectableFlowers, CollectableGhost, CollectableJungle, CollectablePineapple,
  CollectablePlanet, CollectableSand, CollectableShawarma, CollectableSnake, CollectableSolar,
  CollectedAfrica = 196, CollectedFlowers, CollectedGhost, CollectedJungle, CollectedPineapple, CollectedPlanet,
  CollectedSand, CollectedShawarma, CollectedSnake, CollectedSolar,
  CollectableBasketball = 206, CollectableBroccoli, CollectableCircles, CollectableFireplace, CollectableHourglass,
  CollectableIcecreamcone, CollectableLamp, CollectableMedicine, CollectableSoccer, CollectableWall,
  CollectedBasketball = 216, CollectedBroccoli, CollectedCircles, CollectedFireplace, CollectedHourglass,
  CollectedIcecreamcone, CollectedLamp, CollectedMedicine, CollectedSoccer, CollectedWall,
  CollectableCity = 226, CollectableEggplant, CollectableIndian, CollectableMango, CollectableHazelnut,
  CollectableOnion, CollectablePenguin, CollectablePitaya, CollectableTeddy, CollectableWeaving, CollectableWool,
  CollectedCity = 237, CollectedEggplant, CollectedIndian, CollectedMango, CollectedHazelnut, CollectedOnion,
  CollectedPenguin, CollectedPitaya, CollectedTeddy, CollectedWeaving, CollectedWool,
  // clang-format on
};
template <>
inline constexpr int HighestEnumValue<InLevelObjectType> = 247;

/// Blocks from 1,024 cubes down to a single cube: what blades split and cut.
constexpr bool IsPalette(InLevelObjectType kind) {
  return kind >= InLevelObjectType::Palette1024 && kind <= InLevelObjectType::Cube;
}
constexpr bool IsCollected(InLevelObjectType kind) {
  return EnumName(kind).starts_with("Collected");
}
