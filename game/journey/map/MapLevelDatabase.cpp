#include "game/journey/map/MapLevelDatabase.h"

#include <algorithm>

#include "game/basics/core/Player.h"
#include "game/level/field/LevelTypeSequence.h"
#include "game/level/field/LevelsStatistics.h"

namespace {

class MapLevelDatabaseImpl final : public MapLevelDatabase, public Initializable {
 public:
  explicit MapLevelDatabaseImpl(Player& properties) : properties_(properties) {}

  void Initialize() override {
    const std::string saved = properties_.LevelsInfo();
    data_ = MapLevelsData::Read(saved);
    // A new player has none, nor have games that were saved before there was a map. Whoever has one knows its end.
    const int highest = LevelsData().empty() ? properties_.HighestAvailableLevelIndex() : 0;
    data_.ExtendTo(std::max(properties_.LevelIndex(), highest));
    for (const auto& level : LevelsData()) {
      level->isActive = level->indexLevel == CurrentLevelIndex();
      level->isCanTravel |= !level->isActive;
    }
    if (data_.Write() != saved) SaveData();
    OnLevelsDataChange.Raise();
  }

  int CurrentLevelIndex() const override { return properties_.LevelIndex(); }
  MapLevelData& CreateNextLevel() override {
    MapLevelData next;
    next.isCanTravel = true;
    next.indexLevel = CurrentLevelIndex() + 1;
    data_.mapLevelsData.push_back(std::make_shared<MapLevelData>(next));
    SaveData();
    OnLevelsDataChange.Raise();
    return *data_.mapLevelsData.back();
  }
  void SaveData() override { properties_.LevelsInfo.Set(data_.Write()); }

 private:
  Player& properties_;
};

class GeneralMapLevelDatabaseImpl final : public GeneralMapLevelDatabase {
 public:
  GeneralMapLevelDatabaseImpl(MapLevelDatabase& levels, LevelTypeSequence& types) : levels_(levels), types_(types) {
    subscriptions_.On(levels_.OnLevelsDataChange, [this] { CreateMapLevelsData(); });
  }

  LevelType GetCoreLevelType(int levelIndex) const override { return types_.At(GetLevelTemplateIndex(levelIndex)); }
  const std::vector<std::shared_ptr<MapLevelData>>& GeneralMapLevelsData() const override { return places_; }
  int GeneralMapLevelIndex() const override { return current_; }
  void SetGeneralMapLevelIndex(int position) override { current_ = position; }

 private:
  void CreateMapLevelsData() {
    places_.clear();
    for (const auto& level : levels_.LevelsData()) {
      if (GetMapLevelType(static_cast<int>(places_.size())) == MapLevelType::Bonus) AddBonusPlace();
      Add(level);
    }
    current_ = levels_.CurrentLevel().GeneralIndexLevel;
  }
  void AddBonusPlace() {
    MapLevelData place;
    place.isCanTravel = true;
    place.indexLevel = GetMapLevelIndex(static_cast<int>(places_.size()));
    Add(std::make_shared<MapLevelData>(place));
  }
  void Add(std::shared_ptr<MapLevelData> place) {
    place->GeneralIndexLevel = static_cast<int>(places_.size());
    place->MapLevelType = GetMapLevelType(place->GeneralIndexLevel);
    places_.push_back(std::move(place));
  }

  MapLevelDatabase& levels_;
  LevelTypeSequence& types_;
  std::vector<std::shared_ptr<MapLevelData>> places_;
  int current_ = 0;
  Subscriptions subscriptions_;
};

}  // namespace

void BindMapLevelDatabase(Container& container) {
  container.Single<MapLevelDatabaseImpl>().As<MapLevelDatabase>();
}
void BindGeneralMapLevelDatabase(Container& container) {
  container.Single<GeneralMapLevelDatabaseImpl>().As<GeneralMapLevelDatabase>();
}
