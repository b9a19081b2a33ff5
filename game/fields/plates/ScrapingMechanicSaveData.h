#pragma once
#include <array>
#include <nlohmann/json.hpp>
#include <vector>

#include "engine/scene/Transform.h"

/// How a level of plates is saved: json-scraping-progress.json.
struct ScrapingObjectData {
  int s = 0;                     // its CollectableState; more than Sold counts as sold
  std::array<float, 6> td = {};  // of one that has been knocked off: place, then angles

  void SetPlace(const Pose& pose);
  Pose Place() const;
};
struct ScrapingSurfaceData {
  bool f = false;                      // it is broken into shards
  std::vector<ScrapingObjectData> sd;  // in the order in which it breaks
};
struct ScrapingMechanicSaveData {
  std::vector<ScrapingSurfaceData> scrapingSurfaceDatas;  // one for each part of the level
};

void to_json(nlohmann::ordered_json& json, const ScrapingMechanicSaveData& data);
void from_json(const nlohmann::ordered_json& json, ScrapingMechanicSaveData& data);
