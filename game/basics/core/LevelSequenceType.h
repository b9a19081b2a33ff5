#pragma once

/// The named orders in which kinds of levels follow each other, again and again.
enum class LevelSequenceType {
  Roll = 0,
  Cube = 1,
  RollCube = 2,
  CubesRolls = 3,
  RollCubeSand = 4,
  SandRollCube = 5,
  Sand = 6,
  RollSandCube = 7,
  ScrapingSandRollCube = 8,
  RollSandCubeScraping = 9,
};
