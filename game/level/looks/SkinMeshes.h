#pragma once
#include <array>

#include "engine/view/Mesh.h"
#include "game/level/looks/DestructibleTerrain.h"

/// The colours of a skin beside its pattern.
struct SkinColours {
  PackedColour rim;                   // a light line along its edge
  std::array<PackedColour, 3> bands;  // of a cut edge, from the top down
};

/// A corner of a skin or a roll; the gloss is larger on patterned sides.
Vertex MakeSkinVertex(glm::vec3 position, glm::vec3 normal, PackedColour colour, bool isPatterned = false);

inline constexpr float SkinRimWidth = 0.17f;     // units
inline constexpr float SkinRimLift = 0.012f;     // above the pattern, so that it is seen
inline constexpr float SkinThickness = 0.6f;     // units
inline constexpr float SkinPatternSize = 3.84f;  // units; it repeats

/// What is drawn of a terrain: part 0 is its patterned top, part 1 its edges. Its origin is the terrain's corner on the
/// ground.
class TerrainMesh {
 public:
  TerrainMesh(const DestructibleTerrain& terrain, const SkinColours& colours);

  /// Brings it up to date: only blocks that have changed are worked out anew. False when there was nothing to do.
  bool Update(const DestructibleTerrain& terrain);
  const MeshData& Data() const { return data_; }

 private:
  struct Piece {
    int version = -1;  // of its block
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> top, edges;  // from the piece's first vertex on
  };
  void Build(Piece& piece, const Outlines& polygons, const BlockSimplification& sides) const;
  void AddTop(Piece& piece, const Outline& outline) const;
  void AddEdge(Piece& piece, const Outline& run) const;

  SkinColours colours_;
  std::vector<Piece> pieces_;
  MeshData data_;
};

/// A little roll as it lies about and in the trunk, its middle at the origin. Part 0 is patterned.
MeshData MakeCollectableRoll(const SkinColours& colours);
