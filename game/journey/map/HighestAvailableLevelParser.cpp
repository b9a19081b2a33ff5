#include "game/journey/map/HighestAvailableLevelParser.h"

#include "game/basics/core/Player.h"
#include "game/journey/map/MapRecord.h"

namespace {

constexpr std::string_view ParsedKey = "highestAvailableIndexParsed";

class HighestAvailableLevelParser final : public Initializable {
 public:
  HighestAvailableLevelParser(KeyValueStore& store, Player& properties) : store_(store), properties_(properties) {}

  void Initialize() override {
    if (store_.GetInt(ParsedKey, 0) != 0) return;
    store_.SetInt(ParsedKey, 1);
    const int levelsOnMap = static_cast<int>(MapLevelsData::Read(properties_.LevelsInfo()).mapLevelsData.size());
    properties_.HighestAvailableLevelIndex.Set(
        std::max({levelsOnMap - 1, properties_.LevelIndex(), properties_.HighestAvailableLevelIndex()}));
  }

 private:
  KeyValueStore& store_;
  Player& properties_;
};

}  // namespace

void BindHighestAvailableLevelParser(Container& container) {
  container.Single<HighestAvailableLevelParser>();
}
