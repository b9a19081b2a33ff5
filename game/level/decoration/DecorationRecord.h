#pragma once
#include <nlohmann/json.hpp>
#include <vector>

inline constexpr int BoxesOfPart = 3;

struct DecorationSavePart {
  int n = 0;  // always 0
  int e = 0;  // boxes that it has got: none or all
};

/// How far a place has been built, saved with the level. It has no parts until the boxes are loaded, then the first one
/// alone, and all once that one stands.
struct DecorationSaveData {
  int c = 0;       // boxes that no part has got yet
  bool f = false;  // always
  std::vector<DecorationSavePart> p;
};
void to_json(nlohmann::ordered_json& json, const DecorationSaveData& data);
void from_json(const nlohmann::ordered_json& json, DecorationSaveData& data);
