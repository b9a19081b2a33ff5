#pragma once
#include "engine/content/Fields.h"

/// The gems that the offers give: settings/offers.xml. Coins follow from the player's upgrades or level.
struct OfferSettings {
  int specialGems = 1, maxUpgradeGems = 1, infiniteGems = 1;
  FIELDS(specialGems, maxUpgradeGems, infiniteGems)
  RULES(specialGems > 0, maxUpgradeGems > 0, infiniteGems > 0)
};
