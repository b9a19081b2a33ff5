#pragma once
#include "engine/content/Fields.h"

/// How much the offers give: settings/offers.xml. Coins follow from the player's upgrades or level.
struct OfferSettings {
  int specialGems = 1, maxUpgradeGems = 1, infiniteGems = 1;
  int bundleTickets = 1, bundleGems = 1;  // of the packs without ads; gems only where they are shown
  FIELDS(specialGems, maxUpgradeGems, infiniteGems, bundleTickets, bundleGems)
  RULES(specialGems > 0, maxUpgradeGems > 0, infiniteGems > 0, bundleTickets > 0, bundleGems > 0)
};
