#include "game/field/HighestAvailableLevelParser.h"

#include <nlohmann/json.hpp>

#include "game/core/GameProperties.h"

namespace {

constexpr std::string_view ParsedKey = "highestAvailableIndexParsed";

class HighestAvailableLevelParser final : public Initializable {
 public:
  HighestAvailableLevelParser(KeyValueStore& store, GameProperties& properties)
      : store_(store), properties_(properties) {}

  void Initialize() override {
    if (store_.GetInt(ParsedKey, 0) != 0) return;
    store_.SetInt(ParsedKey, 1);
    // A save without a map has played up to its level all the same.
    properties_.HighestAvailableLevelIndex.Set(
        std::max({LevelsOnMap() - 1, properties_.LevelIndex(), properties_.HighestAvailableLevelIndex()}));
  }

 private:
  int LevelsOnMap() const {
    const auto map = nlohmann::json::parse(properties_.LevelsInfo(), nullptr, false);
    const auto levels = map.is_object() ? map.find("mapLevelsData") : map.end();
    return levels != map.end() && levels->is_array() ? static_cast<int>(levels->size()) : 0;
  }

  KeyValueStore& store_;
  GameProperties& properties_;
};

}  // namespace

void BindHighestAvailableLevelParser(Container& container) {
  container.Single<HighestAvailableLevelParser>();
}
