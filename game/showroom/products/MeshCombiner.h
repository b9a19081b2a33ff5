#pragma once
#include "engine/view/LiveMesh.h"
#include "engine/view/MeshRenderer.h"

namespace Kit {

/// Makes one mesh of the models below its object, as soon as they are shown: a vehicle with its wheels is drawn by one
/// call for each material. They can't change any more afterwards.
class MeshCombiner final : public Component {
 public:
  MeshCombiner(Renderer& renderer, ViewSystem& view) : renderer_(renderer), view_(view) {}
  void OnUpdate() override {
    if (!mesh_) CombineMeshes();
  }

 private:
  void CombineMeshes();
  Renderer& renderer_;
  ViewSystem& view_;
  std::optional<LiveMesh> mesh_;
};

}  // namespace Kit
