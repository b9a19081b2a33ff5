#pragma once
#include <functional>
#include <glm/vec3.hpp>
#include <vector>

#include "tools/bake/Outline.h"

/// Triangles of a shape, three corners each, clockwise from the front, with a normal for each corner.
struct Shape {
  std::vector<glm::vec3> corners;
  std::vector<glm::vec3> normals;

  void Triangle(glm::vec3 a, glm::vec3 b, glm::vec3 c) { corners.insert(corners.end(), {a, b, c}); }
  void Quad(glm::vec3 a, glm::vec3 b, glm::vec3 c, glm::vec3 d) {
    Triangle(a, b, c);
    Triangle(a, c, d);
  }
  /// Smooth where neighbours meet at less than this angle, sharp elsewhere.
  void FindNormals(float creaseRadians);
};

/// Whether a place lies within a shape. Empty for those that can't tell.
using Hull = std::function<bool(glm::vec3)>;

/// How round a shape is.
enum class Detail {
  Caster,  // only its shadow is seen
  Plain,   // scenery, always seen from afar
  Usual,
  Fine,  // fills the screen
};

Shape RoundedBox(glm::vec3 size, float radius, Detail detail);
Hull HullOfBox(glm::vec3 size, float radius);
/// Stands on its bottom circle's plane, centred; the rims are bevelled.
Shape Cylinder(float radius, float topRadius, float height, float bevel, Detail detail);
Hull HullOfCylinder(float radius, float topRadius, float height, float bevel);
Shape Ball(float radius, Detail detail);
Hull HullOfBall(float radius);
/// Stands in the x-y plane, thickness along z, rims bevelled.
Shape Extrude(const Outline& outline, float thickness, float bevel);
