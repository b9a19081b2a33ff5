#include "engine/view/Camera.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/scene/SceneObject.h"

glm::mat4 Camera::ViewMatrix() const {
  const glm::vec3 position = Object().Position();
  const glm::quat rotation = Object().Rotation();
  return glm::lookAtLH(position, position + rotation * glm::vec3(0, 0, 1), rotation * glm::vec3(0, 1, 0));
}

glm::mat4 Camera::Projection(float aspect) const {
  return glm::perspectiveLH(glm::radians(fieldOfView), aspect, nearPlane, farPlane);
}

glm::vec3 Camera::WorldToScreen(glm::vec3 point, float aspect) const {
  const glm::vec4 seen = ViewMatrix() * glm::vec4(point, 1);
  const glm::vec4 clip = Projection(aspect) * seen;
  const float w = clip.w == 0 ? 1e-6f : clip.w;
  return {clip.x / w * 0.5f + 0.5f, clip.y / w * 0.5f + 0.5f, seen.z};
}

Camera::Ray Camera::ScreenToRay(glm::vec2 point, float aspect) const {
  const glm::mat4 back = glm::inverse(Projection(aspect) * ViewMatrix());
  const auto unproject = [&](float depth) {
    const glm::vec4 world = back * glm::vec4(point.x * 2 - 1, point.y * 2 - 1, depth, 1);
    return glm::vec3(world) / world.w;
  };
  const glm::vec3 near = unproject(-1);
  return {near, glm::normalize(unproject(1) - near)};
}
