#pragma once
#include "engine/view/Assets.h"
#include "engine/view/ViewSystem.h"

/// A mesh that the game makes and changes during play. It goes with its owner; by then nothing may show it.
class LiveMesh {
 public:
  LiveMesh(Renderer& renderer, ViewSystem& view, const MeshData& data)
      : renderer_(renderer),
        view_(view),
        shared_{renderer.CreateMesh(data), data.bounds, std::max<int>(1, static_cast<int>(data.parts.size())), {}} {}
  LiveMesh(const LiveMesh&) = delete;
  ~LiveMesh() {
    view_.Forget(shared_.id);
    renderer_.DestroyMesh(shared_.id);
  }

  /// For MeshRenderer::SetMesh.
  const SharedMesh& Shared() const { return shared_; }
  /// Within the bounds that it had at first, and with as many parts.
  void Change(const MeshData& data) { renderer_.ChangeMesh(shared_.id, data); }
  void ChangeVertices(std::size_t first, std::span<const Vertex> vertices) {
    renderer_.ChangeVertices(shared_.id, first, vertices);
  }

 private:
  Renderer& renderer_;
  ViewSystem& view_;
  SharedMesh shared_;
};
