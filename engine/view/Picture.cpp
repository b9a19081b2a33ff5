#include "engine/view/Picture.h"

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
  views.clear();
  instances.clear();
  surfaceVertices.clear();
  surfaceIndices.clear();
}

View& Picture::AddView() {
  return views.emplace_back();
}
