#pragma once
#include "game/basics/core/Properties.h"

/// What the missions keep of the player beside their file.
class DailyMissionsProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Int, DailyMissionsDatabaseVersion, "DailyMissionsDatabaseVersion");
};
