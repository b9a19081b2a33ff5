#pragma once
#include "engine/content/Fields.h"

/// What the offers give: settings/offers.xml. Coins follow from the player's upgrades or level.
struct OfferSettings {
  int specialGems = 1, maxUpgradeGems = 1, infiniteGems = 1;
  std::vector<int> finestVehicles;  // the finest first
  int christmasVehicle = 0;
  std::vector<std::string> christmasClothes;  // the figure wears the last one of each kind
  FIELDS(specialGems, maxUpgradeGems, infiniteGems, finestVehicles, christmasVehicle, christmasClothes)
  RULES(specialGems > 0, maxUpgradeGems > 0, infiniteGems > 0)
};
