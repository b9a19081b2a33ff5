#include "tools/bake/Shapes.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <glm/geometric.hpp>
#include <numbers>
#include <unordered_map>

namespace {

constexpr float Pi = std::numbers::pi_v<float>;
constexpr float Skin = 1e-4f;        // what lies on a surface isn't within it
constexpr float LeastBevel = 0.01f;  // of hulls

std::uint64_t PlaceKey(glm::vec3 place) {  // corners within a tenth of a millimetre are one
  const auto part = [](float value) { return static_cast<std::uint64_t>(std::lround(value * 1e4f) & 0x1FFFFF); };
  return part(place.x) << 42 | part(place.y) << 21 | part(place.z);
}

glm::vec3 NormalOf(glm::vec3 a, glm::vec3 b, glm::vec3 c) {
  return glm::cross(b - a, c - a);
}

/// Strips over a box's bevel and between: one, two or four over each bevel, one between. Bevels that nobody would see
/// are left out.
int StripsOf(float radius, Detail detail) {
  switch (detail) {
    case Detail::Caster:
      return radius >= 0.2f ? 3 : 1;
    case Detail::Plain:
      return radius > 0.45f ? 5 : radius > 0.07f ? 3 : 1;
    case Detail::Usual:
      return radius >= 0.2f ? 5 : radius > 0.05f ? 3 : 1;
    case Detail::Fine:
      break;
  }
  return 9;
}

int SidesOf(float radius, Detail detail) {
  const int size = radius < 0.6f ? 0 : radius < 2 ? 1 : 2;
  constexpr int sides[][3] = {{8, 8, 8}, {12, 20, 32}, {16, 28, 72}, {32, 40, 72}};
  return sides[static_cast<int>(detail)][size];
}

float RadiusWithin(glm::vec3 size, float radius) {
  return std::min({radius, size.x / 2.01f, size.y / 2.01f, size.z / 2.01f});
}

}  // namespace

void Shape::FindNormals(float creaseRadians) {
  std::vector<glm::vec3> faces;
  std::unordered_map<std::uint64_t, std::vector<std::size_t>> meeting;
  for (std::size_t i = 0; i < corners.size(); i += 3) {
    faces.push_back(NormalOf(corners[i], corners[i + 1], corners[i + 2]));
    for (std::size_t k = i; k < i + 3; ++k) meeting[PlaceKey(corners[k])].push_back(i / 3);
  }
  const float alike = std::cos(creaseRadians);
  normals.clear();
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const glm::vec3 own = faces[i / 3];
    glm::vec3 sum(0);
    for (const std::size_t face : meeting[PlaceKey(corners[i])]) {
      const float lengths = glm::length(own) * glm::length(faces[face]);
      if (lengths > 0 && glm::dot(own, faces[face]) >= alike * lengths) sum += faces[face];
    }
    normals.push_back(glm::length(sum) > 0 ? glm::normalize(sum) : glm::vec3(0, 1, 0));
  }
}

Shape RoundedBox(glm::vec3 size, float radius, Detail detail) {
  radius = RadiusWithin(size, radius);
  const int steps = StripsOf(radius, detail);
  if (detail == Detail::Caster && steps == 1) size -= 0.6f * radius;  // its edges stand for round ones
  const glm::vec3 inner = size / 2.f - radius;
  Shape shape;
  const auto corner = [&](int axis, float side, int u, int v, glm::vec3& normal) {
    // A point of the unit cube's face; what lies beyond half a step from the middle turns over the bevel.
    glm::vec3 point;
    point[axis] = side * 0.5f;
    point[(axis + 1) % 3] = static_cast<float>(u) / static_cast<float>(steps) - 0.5f;
    point[(axis + 2) % 3] = static_cast<float>(v) / static_cast<float>(steps) - 0.5f;
    if (steps == 1) {
      normal = glm::vec3(0);
      normal[axis] = side;
      return point * size;
    }
    normal = glm::normalize(point - glm::sign(point) * (0.5f / static_cast<float>(steps)));
    return glm::sign(point) * inner + normal * radius;
  };
  for (int axis = 0; axis < 3; ++axis) {
    for (const float side : {-1.f, 1.f}) {
      for (int u = 0; u < steps; ++u) {
        for (int v = 0; v < steps; ++v) {
          glm::vec3 normal[4];
          const glm::vec3 point[4] = {corner(axis, side, u, v, normal[0]), corner(axis, side, u + 1, v, normal[1]),
                                      corner(axis, side, u + 1, v + 1, normal[2]),
                                      corner(axis, side, u, v + 1, normal[3])};
          const int order[2][6] = {{0, 2, 1, 0, 3, 2}, {0, 1, 2, 0, 2, 3}};
          for (const int k : order[side > 0]) {
            shape.corners.push_back(point[k]);
            shape.normals.push_back(normal[k]);
          }
        }
      }
    }
  }
  return shape;
}

Hull HullOfBox(glm::vec3 size, float radius) {
  radius = std::max(RadiusWithin(size, radius), LeastBevel);
  return [half = size / 2.f, radius](glm::vec3 place) {
    const glm::vec3 beyond = glm::max(glm::abs(place) - half + radius, 0.f);  // what has no bevel
    return beyond.x + beyond.y + beyond.z < radius - Skin;
  };
}

Shape Cylinder(float radius, float topRadius, float height, float bevel, Detail detail) {
  const int sides = SidesOf(std::max(radius, topRadius), detail);
  const float r = radius, t = topRadius, b = bevel, h = height;
  std::vector<glm::vec2> profile = {{0, 0},     {r - b, 0}, {r - b * 0.3f, b * 0.3f},
                                    {r, b},     {t, h - b}, {t - b * 0.3f, h - b * 0.3f},
                                    {t - b, h}, {0, h}};
  if (detail == Detail::Caster || (detail == Detail::Plain && bevel <= 0.07f)) {
    profile = {{0, 0}, {r, 0}, {t, h}, {0, h}};
  } else if (detail == Detail::Plain) {
    profile = {{0, 0}, {r - b, 0}, {r, b}, {t, h - b}, {t - b, h}, {0, h}};
  }
  Shape shape;
  const auto point = [&](glm::vec2 at, int side) {
    const float angle = static_cast<float>(side) / static_cast<float>(sides) * 2 * Pi;
    return glm::vec3(std::max(at.x, 0.f) * std::cos(angle), at.y - h / 2, std::max(at.x, 0.f) * std::sin(angle));
  };
  for (int side = 0; side < sides; ++side) {
    for (std::size_t i = 0; i + 1 < profile.size(); ++i) {
      const glm::vec3 a = point(profile[i], side), c = point(profile[i + 1], side);
      const glm::vec3 d = point(profile[i], side + 1), e = point(profile[i + 1], side + 1);
      if (profile[i].x > 0) shape.Triangle(a, c, d);
      if (profile[i + 1].x > 0) shape.Triangle(d, c, e);
    }
  }
  shape.FindNormals(Pi / 3.2f);
  return shape;
}

Hull HullOfCylinder(float radius, float topRadius, float height, float bevel) {
  bevel = std::max(bevel, LeastBevel);
  return [=](glm::vec3 place) {
    constexpr float leastReach = 0.92f;  // of eight sides, in their middle
    const float there = leastReach * glm::mix(radius, topRadius, std::clamp(place.y / height + 0.5f, 0.f, 1.f));
    const float outwards = glm::length(glm::vec2(place.x, place.z)) - there + bevel;
    const float upwards = std::abs(place.y) - height / 2 + bevel;
    return std::max(outwards, 0.f) + std::max(upwards, 0.f) < bevel - Skin;
  };
}

Shape Ball(float radius, Detail detail) {
  constexpr int allSides[] = {8, 14, 14, 24}, allRings[] = {5, 8, 10, 16};
  const int sides = allSides[static_cast<int>(detail)], rings = allRings[static_cast<int>(detail)];
  Shape shape;
  const auto point = [&](int ring, int side) {
    const float up = static_cast<float>(ring) / static_cast<float>(rings) * Pi;
    const float round = static_cast<float>(side) / static_cast<float>(sides) * 2 * Pi;
    return radius * glm::vec3(std::sin(up) * std::cos(round), std::cos(up), std::sin(up) * std::sin(round));
  };
  for (int ring = 0; ring < rings; ++ring) {
    for (int side = 0; side < sides; ++side) {
      if (ring > 0) shape.Triangle(point(ring, side), point(ring, side + 1), point(ring + 1, side));
      if (ring < rings - 1) shape.Triangle(point(ring, side + 1), point(ring + 1, side + 1), point(ring + 1, side));
    }
  }
  for (const glm::vec3 corner : shape.corners) shape.normals.push_back(glm::normalize(corner));
  return shape;
}

Hull HullOfBall(float radius) {
  return [=](glm::vec3 place) { return glm::length(place) < 0.88f * radius; };
}

Shape Extrude(const Outline& outline, float thickness, float bevel) {
  const float half = thickness / 2;
  const Outline cap = bevel > 0 ? Inset(outline, bevel) : outline;
  Shape shape;
  const Triangulation face = Triangulate(cap);
  const auto at = [&](std::size_t i) { return face.points[static_cast<std::size_t>(face.triangles[i])]; };
  for (std::size_t i = 0; i + 2 < face.triangles.size(); i += 3) {
    const glm::vec2 a = at(i), b = at(i + 1), c = at(i + 2);
    shape.Triangle({a, half}, {b, half}, {c, half});
    shape.Triangle({a, -half}, {c, -half}, {b, -half});
  }
  const auto wall = [&](const std::vector<glm::vec2>& line, const std::vector<glm::vec2>& rim) {
    for (std::size_t i = 0; i < line.size(); ++i) {
      const std::size_t j = (i + 1) % line.size();
      const float side = half - bevel;
      shape.Quad({line[i], -side}, {line[j], -side}, {line[j], side}, {line[i], side});
      if (bevel <= 0) continue;
      shape.Quad({line[i], side}, {line[j], side}, {rim[j], half}, {rim[i], half});
      shape.Quad({line[j], -side}, {line[i], -side}, {rim[i], -half}, {rim[j], -half});
    }
  };
  wall(outline.outer, cap.outer);
  for (std::size_t i = 0; i < outline.holes.size(); ++i) wall(outline.holes[i], cap.holes[i]);
  shape.FindNormals(0.6f);
  return shape;
}
