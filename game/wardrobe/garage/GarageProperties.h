#pragma once
#include "game/basics/core/Properties.h"

/// What the garage keeps of the player.
class GarageProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Text, GarageData, "GarageData");
  PROPERTY(Text, PartsTimeData, "PartsTimeData");
  PROPERTY(Int, CarPartsDatabaseVersion, "CarPartsDatabaseVersion");
};
