#include "game/basics/materials/CubeMeshes.h"

#include <algorithm>
#include <bit>

namespace CubeMeshes {
namespace {

constexpr float SideStart = 64;                   // in texture places: the side
constexpr int MostInARun = 32;                    // of tops, whose texture places stay clear of the side's
constexpr PackedColour Satin{255, 255, 255, 30};  // white with a little gloss

/// A quad from four corners, clockwise from outside; `from` and `to` are its texture places.
void AddQuad(MeshData& mesh, const std::array<glm::vec3, 4>& corners, glm::vec3 normal, glm::vec2 from, glm::vec2 to) {
  const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
  const glm::vec2 places[] = {{from.x, to.y}, {from.x, from.y}, {to.x, from.y}, {to.x, to.y}};
  for (std::size_t i = 0; i < 4; ++i) {
    Vertex vertex;
    vertex.position = corners[i];
    vertex.colour = Satin;
    vertex.uv = places[i];
    SetNormal(vertex, normal);
    mesh.vertices.push_back(vertex);
  }
  for (const std::uint32_t index : {0u, 1u, 2u, 0u, 2u, 3u}) mesh.indices.push_back(first + index);
}

/// Neighbours overlap by a hair: a slit between them flickers where edges aren't smoothed.
constexpr float Hair = 0.001f;

/// The tops of a rectangle of standing cubes. Places are x and z.
void AddTop(MeshData& mesh, glm::vec2 from, glm::vec2 to, glm::vec2 cubes) {
  from -= Hair;
  to += Hair;
  AddQuad(mesh, {{{from.x, Height, from.y}, {from.x, Height, to.y}, {to.x, Height, to.y}, {to.x, Height, from.y}}},
          {0, 1, 0}, {0, 0}, cubes);
}

/// The sides of a line of standing cubes, from left to right as one looks at them.
void AddSide(MeshData& mesh, glm::vec2 from, glm::vec2 to, int cubes) {
  const glm::vec2 along = glm::normalize(to - from), out(along.y, -along.x);
  from += (out - along) * Hair;
  to += (out + along) * Hair;
  AddQuad(mesh, {{{from.x, 0, from.y}, {from.x, Height, from.y}, {to.x, Height, to.y}, {to.x, 0, to.y}}},
          {out.x, 0, out.y}, {SideStart, 0}, {SideStart + static_cast<float>(cubes), 1});
}

}  // namespace

MeshData Block(int cubes) {
  const glm::vec2 half(static_cast<float>(cubes) * Pitch / 2);
  MeshData mesh;
  AddTop(mesh, -half, half, glm::vec2(static_cast<float>(cubes)));
  AddSide(mesh, {-half.x, -half.y}, {half.x, -half.y}, cubes);
  AddSide(mesh, {-half.x, half.y}, {-half.x, -half.y}, cubes);
  AddSide(mesh, {half.x, -half.y}, {half.x, half.y}, cubes);
  mesh.FindBounds();
  return mesh;
}

MeshData Standing(const CubeRows& rows) {
  MeshData mesh;
  const auto at = [](int cell) { return static_cast<float>(cell) * Pitch; };
  CubeRows left = rows;  // without those that have their top
  for (int z = 0; z < RowCubes; ++z) {
    for (auto& row = left[static_cast<std::size_t>(z)]; row != 0;) {
      const int x = std::countr_zero(row), wide = std::min(std::countr_one(row >> x), MostInARun);
      const std::uint64_t run = ~0ull >> (RowCubes - wide) << x;
      int end = z;
      for (; end < RowCubes && (left[static_cast<std::size_t>(end)] & run) == run; ++end) {
        left[static_cast<std::size_t>(end)] &= ~run;
      }
      AddTop(mesh, {at(x), at(z)}, {at(x + wide), at(end)}, {wide, end - z});
    }
  }
  const auto row = [&](int z) { return z < 0 || z >= RowCubes ? 0 : rows[static_cast<std::size_t>(z)]; };
  for (int z = 0; z < RowCubes; ++z) {
    for (std::uint64_t front = row(z) & ~row(z - 1); front != 0;) {
      const int x = std::countr_zero(front), wide = std::min(std::countr_one(front >> x), MostInARun);
      front &= ~(~0ull >> (RowCubes - wide) << x);
      AddSide(mesh, {at(x), at(z)}, {at(x + wide), at(z)}, wide);
    }
    // Sides to the left and right, each from where its line begins.
    const auto leftSides = [&](int of) { return row(of) & ~(row(of) << 1); };
    const auto rightSides = [&](int of) { return row(of) & ~(row(of) >> 1); };
    const auto length = [&](const auto& sides, int x) {
      int end = z;
      while (end < RowCubes && (sides(end) >> x & 1) != 0) ++end;
      return end - z;
    };
    for (std::uint64_t begin = leftSides(z) & ~leftSides(z - 1); begin != 0; begin &= begin - 1) {
      const int x = std::countr_zero(begin), count = length(leftSides, x);
      AddSide(mesh, {at(x), at(z + count)}, {at(x), at(z)}, count);
    }
    for (std::uint64_t begin = rightSides(z) & ~rightSides(z - 1); begin != 0; begin &= begin - 1) {
      const int x = std::countr_zero(begin), count = length(rightSides, x);
      AddSide(mesh, {at(x + 1), at(z)}, {at(x + 1), at(z + count)}, count);
    }
  }
  return mesh;
}

MeshData Loose() {
  constexpr float half = Height / 2, bevel = 0.05f, flat = half - bevel;
  MeshData mesh;
  const glm::vec3 faces[] = {{0, 1, 0}, {0, -1, 0}, {0, 0, -1}, {-1, 0, 0}, {0, 0, 1}, {1, 0, 0}};
  const auto addFaces = [&](float distance, float reach) {
    for (const glm::vec3 out : faces) {
      const bool level = out.y != 0;
      const glm::vec3 up = (level ? glm::vec3(0, 0, out.y) : glm::vec3(0, 1, 0)) * reach;
      const glm::vec3 foot = out * distance, along = glm::cross(up, out);
      const float start = level ? 0 : SideStart;
      AddQuad(mesh, {{foot + along - up, foot + along + up, foot - along + up, foot - along - up}}, out, {start, 0},
              {start + 1, 1});
    }
  };
  addFaces(half, flat);
  // Round edges and corners: flat strips that take the rim's colour from the corner of the top.
  const auto strip = [&](glm::vec3 a, glm::vec3 b) {
    const glm::vec3 along = glm::abs(glm::cross(a, b)) * flat;
    const glm::vec3 out = glm::normalize(a + b);
    std::array<glm::vec3, 4> corners{{a * half + b * flat - along, a * half + b * flat + along,
                                      b * half + a * flat + along, b * half + a * flat - along}};
    if (glm::dot(glm::cross(corners[1] - corners[0], corners[2] - corners[0]), out) < 0)
      std::swap(corners[1], corners[3]);
    AddQuad(mesh, corners, out, {0.03f, 0.03f}, {0.05f, 0.05f});
  };
  for (std::size_t i = 0; i < 6; ++i) {
    for (std::size_t k = i + 1; k < 6; ++k) {
      if (glm::dot(faces[i], faces[k]) == 0) strip(faces[i], faces[k]);
    }
  }
  for (int corner = 0; corner < 8; ++corner) {
    const glm::vec3 sign(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, corner & 4 ? 1 : -1);
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    for (int axis = 0; axis < 3; ++axis) {
      Vertex vertex;
      vertex.position = sign * flat;
      vertex.position[axis] = sign[axis] * half;
      vertex.colour = Satin;
      vertex.uv = {0.04f, 0.04f};
      SetNormal(vertex, glm::normalize(sign));
      mesh.vertices.push_back(vertex);
    }
    const bool turned = sign.x * sign.y * sign.z < 0;
    for (const std::uint32_t index : {0u, turned ? 2u : 1u, turned ? 1u : 2u}) mesh.indices.push_back(first + index);
  }
  // Those that lie side by side overlap: level tops would flicker there, so every other corner is a little lower.
  for (Vertex& vertex : mesh.vertices) {
    glm::vec3& place = vertex.position;
    if (place.x * place.y * place.z > 0) place *= 0.985f;
  }
  mesh.parts = {{0, static_cast<std::uint32_t>(mesh.indices.size())}};
  addFaces(half - 0.3f * bevel, half - 0.3f * bevel);  // behind the part: its shadow is that of a plain box
  mesh.FindBounds();
  return mesh;
}

}  // namespace CubeMeshes
