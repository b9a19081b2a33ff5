#pragma once
#include "game/level/looks/SkinMeshes.h"

/// How a skin rolls up: settings/rolling.xml.
struct RollingSettings {
  float thickness = 4.3f;                    // of the roll's layers and so of the whole roll; 1 gives one of 0.3 units
  glm::vec3 startingEulerAngles{-90, 0, 0};  // degrees: with -90 it rolls on the ground before the blades
  glm::vec3 place{0, 0.5f, 3.4f};            // from the vehicle, units: where new strips begin
  FIELDS(thickness, startingEulerAngles, place)
  RULES(thickness > 0)
};

/// A skin that rolls up into a spiral, strip by strip. A new strip begins at the origin, from `left` to `right` along
/// x; the others turn away above it, ever further out.
///
/// The strips stay where they are in the mesh: turning the whole mesh moves them all.
class RollMesh {
 public:
  static constexpr int VerticesInStrip = 8;  // of its outline: tells how large the roll is
  static constexpr int Skins = 4;            // that one roll may show: one for each material of a level

  explicit RollMesh(const RollingSettings& settings);

  /// One more strip, of one of the level's materials. `isWhole`: the pattern spans the roll's width once.
  void Extrude(float left, float right, int materialIndex, const SkinColours& colours, bool isWhole);
  int VertexCount() const { return strips_ * VerticesInStrip; }

  /// Places the mesh where it grows. `share`: how much of the last strip's turn has been seen, from 0 to 1.
  Pose Placing(float share) const;
  /// Of the spiral, in the mesh.
  glm::vec3 Centre() const;
  float Radius() const;  // units
  float Width() const;

  /// Part 0 are the edges and the inner side, then the patterned outer side of each material.
  const MeshData& Data();

 private:
  void Join(int materialIndex);

  float thickness_;
  int strips_ = 0;
  float lift_ = 0;         // units that a strip moves up when the next one follows
  float turn_ = 0;         // degrees that the last strip has turned the others
  Pose placing_, before_;  // from the mesh to where it grows: now, and before the last strip
  float along_ = 0;        // place on the pattern
  MeshData data_;
  std::array<std::vector<std::uint32_t>, Skins + 1> indices_;
};
