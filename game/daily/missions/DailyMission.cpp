#include "game/daily/missions/DailyMission.h"

#include <nlohmann/json.hpp>

#include "game/basics/core/JsonValues.h"

namespace {

using Json = nlohmann::ordered_json;

/// A prize is a text in the record, which has a record of its own in it.
std::string TextOf(const DailyMissionPrize& prize) {
  if (prize.type != DailyBonusRewardType::CarParts) return Json{{"a", prize.value}}.dump();
  return Json{{"i", prize.value}, {"t", static_cast<int>(prize.part)}}.dump();
}
std::optional<DailyMissionPrize> ReadPrize(const Json& json, const char* textKey) {
  DailyMissionPrize prize = DailyMissionPrize::Unknown;
  std::string text;
  TakeMember(json, "pT", prize.type);
  TakeMember(json, textKey, text);
  const Json record = Json::parse(text, nullptr, false);
  const char* value = prize.type == DailyBonusRewardType::CarParts ? "i" : "a";
  if (!record.contains(value)) return std::nullopt;
  TakeMember(record, value, prize.value, 0);
  TakeMember(record, "t", prize.part);
  return prize;
}

Json Write(const DailyMission& mission) {
  return {{"t", static_cast<int>(mission.type)},
          {"c", static_cast<int>(mission.cost)},
          {"tV", mission.targetValue},
          {"pT", static_cast<int>(mission.prize.type)},
          {"p", TextOf(mission.prize)},
          {"cV", mission.currentValue},
          {"f", mission.IsFinished()}};
}
DailyMission ReadMission(const Json& json) {
  DailyMission mission;
  int type = 0, done = 0;
  bool isFinished = false;
  TakeMember(json, "t", type);  // older records have other numbers
  mission.type = static_cast<DailyMissionType>(type);
  TakeMember(json, "c", mission.cost);
  TakeMember(json, "tV", mission.targetValue, 1);
  TakeMember(json, "cV", done, 0);
  mission.Add(done);
  TakeMember(json, "f", isFinished);
  if (isFinished) mission.Finish();
  mission.prize = ReadPrize(json, "p").value_or(DailyMissionPrize::Unknown);
  return mission;
}

}  // namespace

DailyMissionTarget TargetOf(DailyMissionType type) {
  const std::string_view name = EnumName(type);
  return EnumFromName<DailyMissionTarget>(name.substr(0, name.find_last_not_of("0123456789") + 1)).value();
}

int DailyMission::PercentMissing() const {
  return static_cast<int>((static_cast<std::int64_t>(targetValue) - currentValue) * 100 / targetValue);
}

void DailyMission::Add(int value) {
  currentValue = value < targetValue - currentValue ? currentValue + value : targetValue;
}

void to_json(Json& json, const DailyMissionsData& data) {
  Json missions = Json::array();
  for (const DailyMission& mission : data.missions) missions.push_back(Write(mission));
  const bool isFilled = data.mainPrize.has_value();
  json = {{"tFMA", data.targetFinishedMissionsAmount},
          {"cFMA", data.currentFinishedMissionsAmount},
          {"m", std::move(missions)},
          {"pT", isFilled ? static_cast<int>(data.mainPrize->type) : 0},
          {"mP", isFilled ? TextOf(*data.mainPrize) : ""},
          {"lCI", data.lastIndexes[0]},
          {"lEI", data.lastIndexes[1]},
          {"lRI", data.lastIndexes[2]},
          {"dMA", data.dailyMissionsAvailable},
          {"cMC", data.missionsCycles[0]},
          {"eMC", data.missionsCycles[1]},
          {"s", data.stage},
          {"lRGBL", data.lastGemsRewardOnBonusLevel},
          {"dS", isFilled ? 1 : 0}};
}

void from_json(const Json& json, DailyMissionsData& data) {
  if (!json.is_object()) throw std::runtime_error("The missions' record is none: " + json.dump().substr(0, 40));
  data = {};
  TakeMember(json, "tFMA", data.targetFinishedMissionsAmount, 0);
  TakeMember(json, "cFMA", data.currentFinishedMissionsAmount, 0);
  if (const auto missions = json.find("m"); missions != json.end() && missions->is_array()) {
    for (const Json& mission : *missions) {
      if (mission.is_object()) data.missions.push_back(ReadMission(mission));
    }
  }
  int isFilled = 0;
  TakeMember(json, "dS", isFilled);
  data.mainPrize = ReadPrize(json, "mP");
  if (!data.mainPrize && (isFilled == 1 || !data.missions.empty())) data.mainPrize = DailyMissionPrize::Unknown;
  TakeMember(json, "lCI", data.lastIndexes[0], 0);
  TakeMember(json, "lEI", data.lastIndexes[1], 0);
  TakeMember(json, "lRI", data.lastIndexes[2], 0);
  TakeMember(json, "dMA", data.dailyMissionsAvailable);
  TakeMember(json, "cMC", data.missionsCycles[0], 1);
  TakeMember(json, "eMC", data.missionsCycles[1], 1);
  TakeMember(json, "s", data.stage, 0);
  TakeMember(json, "lRGBL", data.lastGemsRewardOnBonusLevel, 0);
}
