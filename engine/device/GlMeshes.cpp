#include "engine/device/GlMeshes.h"

constexpr GLsizei InstanceSize = sizeof(Instance);

void GlMeshes::Create(MeshId id, const MeshData& data) {
  Mesh& mesh = meshes_[id];
  glGenVertexArrays(1, &mesh.vertexArray);
  glGenBuffers(1, &mesh.vertices);
  glGenBuffers(1, &mesh.indices);
  Change(id, data);
}

void GlMeshes::Change(MeshId id, const MeshData& data) {
  Mesh& mesh = meshes_.at(id);
  mesh.parts = data.parts;
  const auto all = static_cast<std::uint32_t>(data.indices.size());
  if (mesh.parts.empty()) mesh.parts = {{0, all}};
  const std::uint32_t end = mesh.parts.back().firstIndex + mesh.parts.back().indexCount;
  mesh.caster = {end, all - end};
  glBindVertexArray(mesh.vertexArray);
  glBindBuffer(GL_ARRAY_BUFFER, mesh.vertices);
  GlUpload(GL_ARRAY_BUFFER, data.vertices, GL_STATIC_DRAW);
  const auto attribute = [](GLuint place, GLint count, GLenum type, GLboolean normalized, std::size_t offset) {
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, count, type, normalized, sizeof(Vertex), reinterpret_cast<void*>(offset));
  };
  attribute(0, 3, GL_FLOAT, GL_FALSE, offsetof(Vertex, position));
  attribute(1, 3, GL_BYTE, GL_TRUE, offsetof(Vertex, normal));
  attribute(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(Vertex, colour));
  attribute(3, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, uv));
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mesh.indices);
  GlUpload(GL_ELEMENT_ARRAY_BUFFER, data.indices, GL_STATIC_DRAW);
  for (GLuint place = 4; place <= 7; ++place) {
    glEnableVertexAttribArray(place);
    glVertexAttribDivisor(place, 1);
  }
  glBindVertexArray(0);
}

void GlMeshes::ChangeVertices(MeshId id, std::size_t first, std::span<const Vertex> vertices) {
  glBindBuffer(GL_ARRAY_BUFFER, meshes_.at(id).vertices);
  glBufferSubData(GL_ARRAY_BUFFER, static_cast<GLintptr>(first * sizeof(Vertex)),
                  static_cast<GLsizeiptr>(vertices.size_bytes()), vertices.data());
}

void GlMeshes::Destroy(MeshId id) {
  const auto found = meshes_.find(id);
  if (found == meshes_.end()) return;
  glDeleteVertexArrays(1, &found->second.vertexArray);
  glDeleteBuffers(1, &found->second.vertices);
  glDeleteBuffers(1, &found->second.indices);
  meshes_.erase(found);
}

void GlMeshes::SetInstances(const std::vector<Instance>& instances) {
  glBindBuffer(GL_ARRAY_BUFFER, instances_);
  GlUpload(GL_ARRAY_BUFFER, instances, GL_STREAM_DRAW);
}

void GlMeshes::Draw(const MeshBatch& batch, bool isShadow) const {
  const auto found = meshes_.find(batch.mesh);
  if (found == meshes_.end() || batch.part >= static_cast<int>(found->second.parts.size())) return;
  const Mesh& mesh = found->second;
  const bool hasCaster = isShadow && batch.part == 0 && mesh.caster.indexCount > 0;
  const MeshData::Part& part = hasCaster ? mesh.caster : mesh.parts[static_cast<std::size_t>(batch.part)];
  glBindVertexArray(mesh.vertexArray);
  glBindBuffer(GL_ARRAY_BUFFER, instances_);
  const std::size_t first = std::size_t{batch.firstInstance} * InstanceSize;
  for (GLuint row = 0; row < 3; ++row) {
    glVertexAttribPointer(4 + row, 4, GL_FLOAT, GL_FALSE, InstanceSize,
                          reinterpret_cast<void*>(first + row * sizeof(glm::vec4)));
  }
  glVertexAttribPointer(7, 4, GL_UNSIGNED_BYTE, GL_TRUE, InstanceSize,
                        reinterpret_cast<void*>(first + offsetof(Instance, colour)));
  glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(part.indexCount), GL_UNSIGNED_INT,
                          reinterpret_cast<void*>(std::size_t{part.firstIndex} * sizeof(std::uint32_t)),
                          static_cast<GLsizei>(batch.instanceCount));
}
