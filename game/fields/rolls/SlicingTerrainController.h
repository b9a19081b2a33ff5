#pragma once
#include <optional>

#include "game/level/looks/DestructibleTerrain.h"

/// Where the blades stand, seen from above, and how far they reach to each side; units.
struct BladesPlace {
  glm::vec2 middle{0};  // of their front edge: world x and z
  glm::vec2 ahead{0, 1};
  float left = 1;
  float right = 1;
  /// A place from there: to the right and ahead.
  glm::vec2 At(float side, float way) const { return middle + glm::vec2(ahead.y, -ahead.x) * side + ahead * way; }
};

/// What lies under the front edge of the blades.
struct BladeContact {
  int materialIndex = 0;  // of the nearest skin
  float extent = 0;       // of the blocks that are touched: the sum of the diagonals of what is left of them, units
};

/// The skins of a roll level, and the blades that cut them.
class SlicingTerrainController {
 public:
  explicit SlicingTerrainController(std::vector<DestructibleTerrain> terrains) : terrains_(std::move(terrains)) {}

  int FullProgress() const;
  int CurrentProgress() const;
  std::vector<DestructibleTerrain>& Terrains() { return terrains_; }
  const std::vector<DestructibleTerrain>& Terrains() const { return terrains_; }

  /// Cuts out the ground below the blades. True when there was any.
  bool StartSlicing(const BladesPlace& blades);
  /// Cuts out what they have swept since the last cut. Small moves add up until they are worth one.
  bool ContinueSlicing(const BladesPlace& blades);
  /// Cuts out what lies under the vehicle itself: pressed against a wall, its blades reach past what it slides over,
  /// and that would shut it in once it is dry. `middle` is the vehicle's.
  bool ClearUnderVehicle(glm::vec2 middle, glm::vec2 ahead);
  std::optional<BladeContact> CheckContactDetection(const BladesPlace& blades) const;
  /// Whether a skin lies at a place: world x and z.
  bool Covers(glm::vec2 place) const;

 private:
  bool ExecuteClip(const BladesPlace& blades, const glm::vec2 (&corners)[4]);

  std::vector<DestructibleTerrain> terrains_;
  BladesPlace last_;  // where the blades cut last
};
