#pragma once
#include "game/daily/missions/DailyMission.h"

class ILocalizedGame;

/// What the player is to do, without the number.
std::string LocalizeMission(const ILocalizedGame& texts, const DailyMission& mission);
/// What is counted in minutes on the display.
constexpr bool IsUseBoosterMission(const DailyMission& mission) {
  return mission.target == DailyMissionTarget::UseDrone || mission.target == DailyMissionTarget::UseMagnet;
}
