#pragma once
#include <glm/vec2.hpp>
#include <vector>

/// One piece of a broken slab, seen from above.
struct ShardOutline {
  glm::vec2 centre{0};             // of the box around it, from the middle of the slab
  glm::vec2 half{0};               // of that box
  std::vector<glm::vec2> corners;  // from the centre, counter-clockwise; always convex

  bool Covers(glm::vec2 place) const;  // from the middle of the slab
};

/// A flat slab that breaks into irregular shards. The same seed, size and number give the same shards in the same
/// order on every machine: saved games know a shard by its place in that order.
struct BreakableWall {
  glm::vec2 size{1};  // units
  int detail = 40;    // shards

  /// From the near edge to the far one, together the whole slab.
  std::vector<ShardOutline> Fracture(int seed) const;
};
