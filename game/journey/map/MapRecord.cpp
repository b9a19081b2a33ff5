#include "game/journey/map/MapRecord.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace {

using Json = nlohmann::ordered_json;
constexpr const char* LevelsKey = "mapLevelsData";

}  // namespace

MapLevelsData MapLevelsData::Read(const std::string& text) {
  MapLevelsData read;
  try {
    const Json record = Json::parse(text);
    for (const Json& saved : record.at(LevelsKey)) {
      MapLevelData level;
      level.isActive = saved.value("isActive", false);
      level.starCount = std::clamp(saved.value("starCount", 0), 0, 3);
      level.indexLevel = static_cast<int>(read.mapLevelsData.size());
      level.isPassed = saved.value("isPassed", false);
      level.isCanTravel = saved.value("isCanTravel", false);
      read.mapLevelsData.push_back(std::make_shared<MapLevelData>(level));
    }
  } catch (const Json::exception&) {
    return {};
  }
  return read;
}

std::string MapLevelsData::Write() const {
  Json levels = Json::array();
  for (const auto& level : mapLevelsData) {
    levels.push_back({{"isActive", level->isActive},
                      {"starCount", level->starCount},
                      {"indexLevelIcon", 0},  // older versions read both
                      {"numberLevel", 0},
                      {"indexLevel", level->indexLevel},
                      {"isPassed", level->isPassed},
                      {"isCanTravel", level->isCanTravel}});
  }
  return Json{{LevelsKey, std::move(levels)}}.dump();
}

void MapLevelsData::ExtendTo(int levelIndex) {
  while (static_cast<int>(mapLevelsData.size()) <= levelIndex) {
    if (!mapLevelsData.empty()) {
      MapLevelData& last = *mapLevelsData.back();
      last.isPassed = last.isCanTravel = true;
      last.isActive = false;
      last.starCount = 1;
    }
    MapLevelData next;
    next.isActive = true;
    next.indexLevel = static_cast<int>(mapLevelsData.size());
    mapLevelsData.push_back(std::make_shared<MapLevelData>(next));
  }
}
