#include "game/basics/materials/CubeMeshes.h"

#include <array>

namespace CubeMeshes {
namespace {

constexpr float SideStart = 64;                   // in texture places: the side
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

}  // namespace

MeshData Block(int cubes) {
  // Neighbours overlap by a hair: a slit between them flickers where edges aren't smoothed.
  const float half = static_cast<float>(cubes) * Pitch / 2 + 0.001f;
  const auto count = static_cast<float>(cubes);
  MeshData mesh;
  AddQuad(mesh, {{{-half, Height, -half}, {-half, Height, half}, {half, Height, half}, {half, Height, -half}}},
          {0, 1, 0}, {0, 0}, {count, count});
  for (const glm::vec3 out : {glm::vec3(0, 0, -1), {-1, 0, 0}, {1, 0, 0}}) {
    const glm::vec3 along = glm::cross(glm::vec3(0, 1, 0), out) * half;
    const glm::vec3 foot = out * half, top = foot + glm::vec3(0, Height, 0);
    AddQuad(mesh, {{foot + along, top + along, top - along, foot - along}}, out, {SideStart, 0},
            {SideStart + count, 1});
  }
  mesh.FindBounds();
  return mesh;
}

MeshData Loose() {
  constexpr float half = Height / 2, bevel = 0.05f, flat = half - bevel;
  MeshData mesh;
  const glm::vec3 faces[] = {{0, 1, 0}, {0, -1, 0}, {0, 0, -1}, {-1, 0, 0}, {0, 0, 1}, {1, 0, 0}};
  for (const glm::vec3 out : faces) {
    const bool level = out.y != 0;
    const glm::vec3 up = level ? glm::vec3(0, 0, out.y) : glm::vec3(0, 1, 0);
    const glm::vec3 along = glm::cross(up, out) * flat;
    const float start = level ? 0 : SideStart;
    AddQuad(mesh,
            {{out * half + along - up * flat, out * half + along + up * flat, out * half - along + up * flat,
              out * half - along - up * flat}},
            out, {start, 0}, {start + 1, 1});
  }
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
  mesh.FindBounds();
  return mesh;
}

}  // namespace CubeMeshes
