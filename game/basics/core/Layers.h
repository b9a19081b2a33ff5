#pragma once
#include "engine/physics/PhysicsWorld.h"

/// What meets what: the layers of colliders.
namespace Layers {
inline constexpr int Collectables = 3;  // loose cubes to be gathered
inline constexpr int Body = 9;          // the vehicle itself
inline constexpr int Blades = 10;       // they cut and gather
inline constexpr int Palettes = 11;     // blocks and cubes that stand
inline constexpr int Magnet = 12;
inline constexpr int NonCollectable = 13;  // what blades push and cut without gathering it
inline constexpr int Slicer = 14;          // what stands of plates
inline constexpr int Sand = 16;
inline constexpr int Vacuum = 17;  // takes sand and what lies in it, and meets nothing else
// Of the world of the black hole.
inline constexpr int LooseCubes = 18;
inline constexpr int Blocks = 19;    // break into smaller ones when something touches them
inline constexpr int SuckZone = 20;  // round the hole
inline constexpr int Depth = 21;     // what reaches it has been swallowed
inline constexpr int Loot = 22;      // lies in the sand

/// Without fuel the blades pass through everything but what they gather.
inline void SetBladesCut(PhysicsWorld& physics, bool cut) {
  for (const int other : {Slicer, NonCollectable, Palettes}) physics.SetLayersMeet(Blades, other, cut);
}

/// Blades meet all that is cut and gathered; nothing else has to know of it.
inline void SetUp(PhysicsWorld& physics) {
  for (const int other : {0, Collectables, Body, Palettes, Magnet}) physics.SetLayersMeet(Palettes, other, false);
  for (const int other : {0, Body, Magnet}) physics.SetLayersMeet(Slicer, other, false);
  for (const int other : {0, Collectables, Body}) physics.SetLayersMeet(Collectables, other, false);
  for (int other = 0; other < PhysicsWorld::LayerCount; ++other) {
    physics.SetLayersMeet(Vacuum, other, other == Sand || other == Loot);
    for (const int own : {Sand, Loot}) physics.SetLayersMeet(own, other, other == Vacuum);
  }
  for (const int own : {LooseCubes, Blocks, SuckZone, Depth}) {
    for (int other = 0; other < PhysicsWorld::LayerCount; ++other) physics.SetLayersMeet(own, other, false);
  }
  for (const int other : {Blocks, SuckZone, Depth}) physics.SetLayersMeet(LooseCubes, other, true);
  for (const int other : {Body, SuckZone}) physics.SetLayersMeet(Blocks, other, true);
  SetBladesCut(physics, true);
}

}  // namespace Layers
