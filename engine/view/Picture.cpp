#include "engine/view/Picture.h"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

glm::mat4 Light::ToShadow() const {
  constexpr float away = 100;
  const float half = shadowSize / 2;
  return glm::orthoLH(-half, half, -half, half, 1.f, 2 * away) *
         glm::lookAtLH(shadowCentre + glm::normalize(toSun) * away, shadowCentre, glm::vec3(0, 1, 0));
}

Instance MakeInstance(const Pose& pose, PackedColour colour) {
  const glm::mat3 turn = glm::mat3_cast(pose.rotation);
  Instance instance;
  for (int row = 0; row < 3; ++row) {
    instance.rows[row] = {turn[0][row] * pose.scale.x, turn[1][row] * pose.scale.y, turn[2][row] * pose.scale.z,
                          pose.position[row]};
  }
  instance.colour = colour;
  return instance;
}

void Picture::Clear() {
  shadowMeshes.clear();
  views.clear();
  instances.clear();
  surfaceVertices.clear();
  surfaceIndices.clear();
}

View& Picture::AddView() {
  return views.emplace_back();
}

bool Picture::LooksLike(const Picture& other) const {
  const auto movesByItself = [](const View& view) {
    return std::any_of(view.meshes.begin(), view.meshes.end(),
                       [](const MeshBatch& batch) { return batch.material.shader == Shader::Water; });
  };
  return views == other.views && light == other.light && instances == other.instances &&
         surfaceVertices == other.surfaceVertices && surfaceIndices == other.surfaceIndices &&
         shadowMeshes == other.shadowMeshes &&
         (time == other.time || std::none_of(views.begin(), views.end(), movesByItself));
}
