#include "game/showroom/products/MeshCombiner.h"

#include <algorithm>

namespace Kit {

void MeshCombiner::CombineMeshes() {
  MeshData all;
  std::vector<Material> materials;
  std::vector<std::vector<std::uint32_t>> corners;  // of the triangles of each material
  for (MeshRenderer* model : Object().GetAllInChildren<MeshRenderer>()) {
    const SharedMesh* mesh = model->CurrentMesh();
    if (!mesh || !mesh->data || model->Tint() != PackedColour{}) continue;  // stays a model of its own
    const std::size_t first = all.indices.size();
    all.Add(*mesh->data, model->Object().PoseIn(&Object()));
    std::vector<MeshData::Part> parts = mesh->data->parts;
    if (parts.empty()) parts = {{0, static_cast<std::uint32_t>(mesh->data->indices.size())}};
    for (std::size_t i = 0; i < parts.size(); ++i) {
      if (parts[i].indexCount == 0) continue;
      const Material& material = model->Materials()[std::min(i, model->Materials().size() - 1)];
      const auto known = std::ranges::find(materials, material) - materials.begin();
      if (known == std::ssize(materials)) {
        materials.push_back(material);
        corners.emplace_back();
      }
      const auto start = all.indices.begin() + static_cast<std::ptrdiff_t>(first + parts[i].firstIndex);
      auto& same = corners[static_cast<std::size_t>(known)];
      same.insert(same.end(), start, start + parts[i].indexCount);
    }
    model->Object().SetActive(false);
  }
  all.indices.clear();
  for (const std::vector<std::uint32_t>& same : corners) {
    all.parts.push_back({static_cast<std::uint32_t>(all.indices.size()), static_cast<std::uint32_t>(same.size())});
    all.indices.insert(all.indices.end(), same.begin(), same.end());
  }
  all.FindBounds();
  mesh_.emplace(renderer_, view_, all);
  if (materials.empty()) return;
  MeshRenderer& shown = Object().Add<MeshRenderer>();
  shown.SetMaterials(std::move(materials));
  shown.SetMesh(&mesh_->Shared());
}

}  // namespace Kit
