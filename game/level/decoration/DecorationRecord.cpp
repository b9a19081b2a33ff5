#include "game/level/decoration/DecorationRecord.h"

void to_json(nlohmann::ordered_json& json, const DecorationSaveData& data) {
  json = {{"c", data.c}, {"f", data.f}, {"p", nlohmann::ordered_json::array()}};
  for (const DecorationSavePart& part : data.p) json["p"].push_back({{"n", part.n}, {"e", part.e}});
}

void from_json(const nlohmann::ordered_json& json, DecorationSaveData& data) {
  json.at("c").get_to(data.c);
  json.at("f").get_to(data.f);
  for (const auto& part : json.at("p")) {
    data.p.push_back({part.at("n").get<int>(), part.at("e").get<int>() == BoxesOfPart ? BoxesOfPart : 0});
  }
}
