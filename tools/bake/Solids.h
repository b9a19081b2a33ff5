#pragma once
#include <functional>

#include "engine/view/Mesh.h"
#include "tools/bake/Shapes.h"

/// A solid shape where it stands in its model.
struct Solid {
  std::vector<Vertex> corners;    // three a triangle, clockwise from outside
  std::vector<glm::vec3> caster;  // the same with fewer triangles, for the shadow map
  Pose pose;
  Hull hull;

  /// Whether a place of the model lies within it.
  bool Holds(glm::vec3 place) const {
    return hull && hull(glm::inverse(pose.rotation) * (place - pose.position) / pose.scale);
  }
};

/// Leaves out what nobody sees: triangles within another solid, and, of what always stands upright, those that look
/// down. The highest solid comes first, so that it hides the others before they are painted.
void DropHidden(std::vector<Solid>& solids, bool standsUpright);
