#pragma once
#include <memory>
#include <string>
#include <vector>

enum class MapLevelType { Core = 0, Bonus = 1 };

/// One place of the map: a level, or one of the bonus places between them.
struct MapLevelData {
  // saved, for levels alone
  bool isActive = false;     // the player is here
  int starCount = 0;         // of the level when it was passed, 0 to 3
  int indexLevel = 0;        // of the level from 0; bonus places have a count of their own
  bool isPassed = false;     // and the map has seen it
  bool isCanTravel = false;  // open, while the player is elsewhere
  // where it stands on the map
  int GeneralIndexLevel = 0;
  ::MapLevelType MapLevelType = ::MapLevelType::Core;

  int NumberLevel() const { return indexLevel + 1; }
};

/// The levels that the player has reached, in order, and their form in the saved game. Whoever draws a place shares it:
/// it sees every change, and may keep it longer than the map does.
struct MapLevelsData {
  std::vector<std::shared_ptr<MapLevelData>> mapLevelsData;

  /// Empty when the text is no record.
  static MapLevelsData Read(const std::string& text);
  std::string Write() const;
  /// Adds what is missing up to this level. Those before it count as passed, and the player is on the last one.
  void ExtendTo(int levelIndex);
};
