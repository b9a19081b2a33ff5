#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/basics/core/BonusLevelType.h"
#include "game/journey/map/MapRecord.h"
#include "game/level/field/LevelType.h"

/// The levels that the player has reached.
class MapLevelDatabase {
 public:
  virtual ~MapLevelDatabase() = default;
  /// Reads the saved record again: at the start, and each time the map opens. There is always at least the level that
  /// the player is on.
  virtual void Initialize() = 0;

  const std::vector<std::shared_ptr<MapLevelData>>& LevelsData() const { return data_.mapLevelsData; }
  virtual int CurrentLevelIndex() const = 0;
  MapLevelData& CurrentLevel() const { return *LevelsData().at(static_cast<std::size_t>(CurrentLevelIndex())); }
  /// Opens the one after the current level, which must be the last.
  virtual MapLevelData& CreateNextLevel() = 0;
  /// Into the game's properties. Whoever wants it on disk asks for a save.
  virtual void SaveData() = 0;

  /// The list is a new one, or has grown.
  Event<> OnLevelsDataChange;

 protected:
  MapLevelsData data_;
};
void BindMapLevelDatabase(Container& container);

/// The places as the map shows them: after every three levels there is a bonus place, once the level behind it is open.
/// A position counts all places from 0.
class GeneralMapLevelDatabase {
 public:
  virtual ~GeneralMapLevelDatabase() = default;

  static constexpr int PlacesOfAPart = 4;  // three levels and a bonus place
  static ::MapLevelType GetMapLevelType(int position) {
    return position % PlacesOfAPart == PlacesOfAPart - 1 ? MapLevelType::Bonus : MapLevelType::Core;
  }
  /// Of the level, or of the bonus place among its like. Also for places that are still to come.
  static int GetMapLevelIndex(int position) {
    return GetMapLevelType(position) == MapLevelType::Bonus ? position / PlacesOfAPart
                                                            : position - (position + 1) / PlacesOfAPart;
  }
  /// The first level after the position.
  static int GetNextCoreIndex(int position) {
    return GetMapLevelIndex(position + (GetMapLevelType(position + 1) == MapLevelType::Bonus ? 2 : 1));
  }
  static BonusLevelType GetBonusLevelType(int bonusIndex) {
    return bonusIndex % 2 == 0 ? BonusLevelType::BlackHole : BonusLevelType::Sand;
  }
  virtual LevelType GetCoreLevelType(int levelIndex) const = 0;

  virtual const std::vector<std::shared_ptr<MapLevelData>>& GeneralMapLevelsData() const = 0;
  /// The player's position.
  virtual int GeneralMapLevelIndex() const = 0;
  virtual void SetGeneralMapLevelIndex(int position) = 0;
  MapLevelData& CurrentLevel() const {
    return *GeneralMapLevelsData().at(static_cast<std::size_t>(GeneralMapLevelIndex()));
  }
};
void BindGeneralMapLevelDatabase(Container& container);
