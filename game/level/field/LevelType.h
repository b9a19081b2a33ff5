#pragma once

/// What a level is made of. The numbers stand in saved games.
enum class LevelType {
  Cube = 0,
  Roll = 1,
  Unknown = 2,  // no saved level in progress
  Sand = 3,
  Scraping = 4,
};

enum class LoadedLevelType {
  Fresh = 0,     // as its template gives it
  Restored = 1,  // a saved level in progress is put back over it
};
