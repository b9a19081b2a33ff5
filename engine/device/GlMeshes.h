#pragma once
#include <GLES3/gl3.h>

#include <span>
#include <unordered_map>
#include <vector>

#include "engine/view/Mesh.h"
#include "engine/view/Picture.h"

template <class T>
void GlUpload(GLenum buffer, const std::vector<T>& data, GLenum usage) {
  glBufferData(buffer, static_cast<GLsizeiptr>(data.size() * sizeof(T)), data.data(), usage);
}

/// The meshes on the graphics card, and the instances of the running picture.
class GlMeshes {
 public:
  GlMeshes() { glGenBuffers(1, &instances_); }
  GlMeshes(const GlMeshes&) = delete;

  void Create(MeshId id, const MeshData& data);
  void Change(MeshId id, const MeshData& data);
  void ChangeVertices(MeshId id, std::size_t first, std::span<const Vertex> vertices);
  void Destroy(MeshId id);

  void SetInstances(const std::vector<Instance>& instances);
  void Draw(const MeshBatch& batch) const { Draw(batch, false); }
  /// With the simpler shape that casts the shadow, if it has one.
  void DrawShadow(const MeshBatch& batch) const { Draw(batch, true); }

 private:
  struct Mesh {
    GLuint vertexArray = 0, vertices = 0, indices = 0;
    std::vector<MeshData::Part> parts;
    MeshData::Part caster;  // what lies behind the parts
  };
  void Draw(const MeshBatch& batch, bool isShadow) const;

  std::unordered_map<MeshId, Mesh> meshes_;
  GLuint instances_ = 0;
};
