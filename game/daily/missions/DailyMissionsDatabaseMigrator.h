#pragma once
#include "game/daily/missions/DailyMissionsRepository.h"

namespace DailyMissionsDatabaseMigrator {

inline constexpr int CurrentVersion = 2;  // of the numbers of mission types

/// Brings a record of any version to the missions that the game has now, and to sense. What is left out is made up for
/// by new missions.
void Migrate(DailyMissionsData& data, int version, const DailyMissionsRepository& repository);

}  // namespace DailyMissionsDatabaseMigrator
