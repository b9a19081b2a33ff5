#pragma once
#include <clipper.hpp>
#include <glm/vec2.hpp>
#include <vector>

/// Outlines on a roll field. They are kept in whole numbers of 1/100,000 unit, so that cutting them is exact and the
/// sides of blocks stay where they are. Solid ground lies to the left of an outline.
using ClipperLib::IntPoint;
using Outline = ClipperLib::Path;
using Outlines = ClipperLib::Paths;

namespace VectorEx {

inline constexpr float float2int64 = 100'000;  // in one unit

inline IntPoint ToVector2i(glm::vec2 place) {
  return {static_cast<ClipperLib::cInt>(place.x * float2int64), static_cast<ClipperLib::cInt>(place.y * float2int64)};
}
inline glm::vec2 ToVector2f(IntPoint point) {
  return glm::vec2(static_cast<float>(point.X), static_cast<float>(point.Y)) / float2int64;
}

}  // namespace VectorEx

/// Keeps outlines short after many small cuts.
struct BlockSimplification {
  ClipperLib::cInt epsilon = 0;  // how far a line may move; 0 leaves all points
  /// The sides that the block shares with others; at the border of the terrain they lie one block further out.
  IntPoint lower, upper;

  /// Takes out points that lie nearly on a line. Those near a shared side stay: the neighbour has them too.
  void Execute(Outline& outline) const;
  /// Thinner than epsilon: nothing that a player could see or cut. Beside another block it is the edge of what lies
  /// there.
  bool IsSliver(const Outline& outline) const;
  /// The parts of an outline that don't lie on shared sides: there the ground ends. A run that ends where it began is
  /// closed.
  void FindEdges(const Outline& outline, std::vector<Outline>& runs) const;

 private:
  bool IsShared(IntPoint a, IntPoint b) const;  // the side between them
};

/// Cuts an outline into triangles, clockwise as seen from above. Holes give none.
struct Triangulate {
  /// Appends places in the outline, three for each triangle.
  static void Execute(const Outline& outline, std::vector<std::uint32_t>& triangles);
};
