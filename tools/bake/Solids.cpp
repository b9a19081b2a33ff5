/*
 * Filters triangle lists by testing corners against the hulls of neighbouring solids, then orders
 * the solids by what is left. Both the drawn corners and the shadow caster go through the same
 * filter. Hiding depends on hulls alone, so a solid stripped of its triangles still hides others.
 */
#include "tools/bake/Solids.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace {

constexpr float LooksDown = -0.75f;  // height of the normal; neither the camera nor the sun is ever that low

template <class Corner, class PlaceOf>
void Drop(std::vector<Corner>& corners, const PlaceOf& placeOf, const std::vector<const Solid*>& others,
          bool standsUpright) {
  std::vector<Corner> kept;
  for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
    const glm::vec3 a = placeOf(corners[i]), b = placeOf(corners[i + 1]), c = placeOf(corners[i + 2]);
    const glm::vec3 normal = glm::cross(b - a, c - a);
    const float size = glm::length(normal);
    // The normal keeps its length, so the limit is scaled instead: (0, -4, 3) has size 5, and -4 <
    // -3.75 drops it. One corner outside a hull keeps the whole triangle.
    const bool isHidden = size == 0 || (standsUpright && normal.y < LooksDown * size) ||
                          std::any_of(others.begin(), others.end(), [&](const Solid* other) {
                            return other->Holds(a) && other->Holds(b) && other->Holds(c);
                          });
    if (!isHidden) kept.insert(kept.end(), {corners[i], corners[i + 1], corners[i + 2]});
  }
  corners = std::move(kept);
}

}  // namespace

void DropHidden(std::vector<Solid>& solids, bool standsUpright) {
  std::vector<const Solid*> others;
  for (const Solid& solid : solids) {
    if (solid.hull) others.push_back(&solid);
  }
  for (Solid& solid : solids) {
    auto hiders = others;
    // Otherwise its own hull could swallow its triangles.
    std::erase(hiders, &solid);
    Drop(
        solid.corners, [](const Vertex& corner) { return corner.position; }, hiders, standsUpright);
    Drop(
        solid.caster, [](glm::vec3 corner) { return corner; }, hiders, standsUpright);
  }
  const auto height = [](const Solid& solid) {
    // Solids left without corners sort last.
    float highest = -1e30f;
    for (const Vertex& corner : solid.corners) highest = std::max(highest, corner.position.y);
    return highest;
  };
  // Must follow the loop, since sorting changes what the pointers in others refer to.
  std::stable_sort(solids.begin(), solids.end(), [&](const Solid& a, const Solid& b) { return height(a) > height(b); });
}
