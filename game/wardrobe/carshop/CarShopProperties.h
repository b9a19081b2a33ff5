#pragma once
#include "game/basics/core/Properties.h"

/// What the car shop keeps of the player.
class CarShopProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Text, BodiesInfo, "BodiesInfoField");
  PROPERTY(Int, BodiesDatabaseVersion, "BodiesDatabaseVersion");
  PROPERTY(Moment, LastTimeGetBodyForReward, "LastTimeGetBodyForRewardField");
};
