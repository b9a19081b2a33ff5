#include "game/daily/missions/DailyMission.h"

#include <algorithm>
#include <limits>
#include <nlohmann/json.hpp>

namespace {

using Json = nlohmann::ordered_json;

/// The number under this key, or the nearest one from `least` on that T has; `otherwise` when there is none.
template <class T = int>
T Number(const Json& json, const char* key, T otherwise = 0, T least = 0) {
  const auto found = json.find(key);
  if (found == json.end() || !found->is_number()) return otherwise;
  const auto value = found->template get<double>();
  if (value <= static_cast<double>(least)) return least;
  constexpr T most = std::numeric_limits<T>::max() / 2;  // one can count on
  return value >= static_cast<double>(most) ? most : static_cast<T>(value);
}
bool Flag(const Json& json, const char* key) {
  const auto found = json.find(key);
  return found != json.end() && found->is_boolean() && found->get<bool>();
}

/// A prize is a text in the record, which has a record of its own in it.
std::string TextOf(const DailyMissionPrize& prize) {
  if (prize.type != DailyBonusRewardType::CarParts) return Json{{"a", prize.value}}.dump();
  return Json{{"i", prize.value}, {"t", static_cast<int>(prize.part)}}.dump();
}
std::optional<DailyMissionPrize> ReadPrize(const Json& json, const char* textKey) {
  const auto text = json.find(textKey);
  if (text == json.end() || !text->is_string()) return std::nullopt;
  const Json prize = Json::parse(text->get<std::string>(), nullptr, false);
  const auto type = static_cast<DailyBonusRewardType>(Number(json, "pT"));
  const char* value = type == DailyBonusRewardType::CarParts ? "i" : "a";
  if (!prize.is_object() || !prize.contains(value)) return std::nullopt;
  return DailyMissionPrize{type, Number<std::int64_t>(prize, value),
                           Number(prize, "t") == 1 ? CarPartType::Pipe : CarPartType::Arch};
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
  mission.type = static_cast<DailyMissionType>(Number(json, "t"));
  mission.cost = static_cast<DailyMissionCost>(std::min(Number(json, "c"), 2));
  mission.targetValue = Number(json, "tV", 1, 1);
  mission.Add(Number(json, "cV"));
  if (Flag(json, "f")) mission.Finish();
  mission.prize = ReadPrize(json, "p").value_or(DailyMissionPrize::Unknown);
  return mission;
}

}  // namespace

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
  data.targetFinishedMissionsAmount = Number(json, "tFMA");
  data.currentFinishedMissionsAmount = Number(json, "cFMA");
  if (const auto missions = json.find("m"); missions != json.end() && missions->is_array()) {
    for (const Json& mission : *missions) {
      if (mission.is_object()) data.missions.push_back(ReadMission(mission));
    }
  }
  data.mainPrize = ReadPrize(json, "mP");
  if (!data.mainPrize && (Number(json, "dS") == 1 || !data.missions.empty())) {
    data.mainPrize = DailyMissionPrize::Unknown;
  }
  data.lastIndexes = {Number(json, "lCI"), Number(json, "lEI"), Number(json, "lRI")};
  data.dailyMissionsAvailable = Flag(json, "dMA");
  data.missionsCycles = {Number(json, "cMC", 1, 1), Number(json, "eMC", 1, 1), 0};
  data.stage = Number(json, "s");
  data.lastGemsRewardOnBonusLevel = Number(json, "lRGBL");
}
