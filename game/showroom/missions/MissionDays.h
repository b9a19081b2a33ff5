#pragma once
#include <nlohmann/json.hpp>
#include <string>
#include <string_view>
#include <vector>

/// Missions in a fixed list of days, each with a prize for all of them. Saves keep the names of the fields.
namespace Kit {

constexpr int KindsOfTasks = 7;
constexpr int MissionsADay = 3;

/// What a mission and its day have in common. The prize is the product, else one of the group, else gems.
struct MissionTask {
  int currencyId = 0;              // what there is to do
  std::string currentMissionName;  // for analytics
  std::string groupId;
  int productId = 0;
  int rewardCount = 0;  // gems
  bool isComplete = false;
  bool isTaken = false;  // the prize
};

struct Mission : MissionTask {
  int currentValue = 0;
  int finishValue = 1;

  void SetValue(int value);  // so much more of it is done
  void ClearProgress();
};

struct MissionForDay : MissionTask {
  std::int64_t dateStart = 0;
  bool firstShow = false;
  bool firstShowing = false;  // the screen has come by itself
  std::vector<Mission> missionsList;
  int umberAwardsReceived = 0;

  void SetValueMission(int task, int value);
  void ClearMissionProgress(int task);
  /// One more prize of its missions is taken. The last one completes the day, and the count stays.
  void CountPrize();
  void ClearProgress();
  int CountWaiting() const;  // missions whose prize can be taken
  bool IsSound() const;      // it can be played
};

struct MissionsForDayContainer {
  std::vector<MissionForDay> missionsForDay;
  int numberMissionsDay = 0;

  /// What was saved may be damaged.
  bool IsSound() const;
  MissionForDay& CurrentMissionsForDay() { return missionsForDay.at(static_cast<std::size_t>(numberMissionsDay)); }
  /// What is left begins anew when its turn comes again.
  void NextMissionsDay();
};

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Mission, currencyId, currentMissionName, currentValue, finishValue,
                                                groupId, isComplete, isTaken, productId, rewardCount)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(MissionForDay, currencyId, currentMissionName, dateStart, firstShow,
                                                firstShowing, groupId, isComplete, isTaken, missionsList, productId,
                                                rewardCount, umberAwardsReceived)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(MissionsForDayContainer, missionsForDay, numberMissionsDay)

/// A head, then a day a line: its name, its missions, its prize, divided by tabs. Each of them is
/// task.target.name.gems.product.group. Throws std::runtime_error with the line that is none.
std::vector<MissionForDay> ParseMissionDays(std::string_view table);

}  // namespace Kit
