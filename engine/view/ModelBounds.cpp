#include "engine/view/ModelBounds.h"

#include "engine/view/MeshRenderer.h"

std::optional<Bounds> FindModelBounds(const SceneObject& root, const SceneObject* space) {
  std::optional<Bounds> all;
  for (const MeshRenderer* shown : root.GetAllInChildren<MeshRenderer>()) {
    if (!shown->CurrentMesh()) continue;
    const Bounds& mesh = shown->CurrentMesh()->bounds;
    const Pose place = shown->Object().PoseIn(space);
    for (int i = 0; i < 8; ++i) {
      const glm::vec3 corner(i & 1 ? mesh.max.x : mesh.min.x, i & 2 ? mesh.max.y : mesh.min.y,
                             i & 4 ? mesh.max.z : mesh.min.z);
      const glm::vec3 point = place.position + place.rotation * (place.scale * corner);
      if (!all) all = Bounds{point, point};
      all->min = glm::min(all->min, point);
      all->max = glm::max(all->max, point);
    }
  }
  return all;
}
