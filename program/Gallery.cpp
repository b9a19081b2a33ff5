#include "program/Gallery.h"

#include <algorithm>
#include <limits>

#include "engine/ui/Graphics.h"
#include "engine/view/Camera.h"
#include "engine/view/MeshRenderer.h"

namespace {

/// Everything of the scene but its first camera goes out of sight.
Camera& ClearStage(Program& program) {
  Scene& scene = program.GetScenes().Active();
  Camera* camera = scene.FindFirst<Camera>();
  for (SceneObject& root : scene.Roots()) {
    if (!camera->Object().IsBelow(root)) root.SetActive(false);
  }
  camera->background = program.GetContent().FindColour("fieldGround");
  return *camera;
}

void LookAt(Camera& camera, const Bounds& bounds) {
  const float reach = glm::length(bounds.Size()) / 2;
  const glm::quat turn = FromEuler({35, 0, 0});
  SceneObject& object = camera.Object();
  object.SetRotation(turn);
  const float distance = reach / std::sin(glm::radians(camera.fieldOfView / 2)) * 1.3f;
  object.SetPosition(bounds.Centre() - turn * glm::vec3(0, 0, distance));
}

Bounds FindBounds(const SceneObject& object) {
  constexpr float far = std::numeric_limits<float>::max();
  Bounds all{glm::vec3(far), glm::vec3(-far)};
  for (const MeshRenderer* shown : object.GetAllInChildren<MeshRenderer>()) {
    if (!shown->CurrentMesh()) continue;
    const Bounds& mesh = shown->CurrentMesh()->bounds;
    for (int corner = 0; corner < 8; ++corner) {
      const glm::vec3 point =
          shown->Object().TransformPoint({corner & 1 ? mesh.max.x : mesh.min.x, corner & 2 ? mesh.max.y : mesh.min.y,
                                          corner & 4 ? mesh.max.z : mesh.min.z});
      all.min = glm::min(all.min, point);
      all.max = glm::max(all.max, point);
    }
  }
  return all.min.x > all.max.x ? Bounds{glm::vec3(-1), glm::vec3(1)} : all;
}

}  // namespace

void ShowTemplate(Program& program, const std::string& name) {
  if (!program.GetContent().HasFile("templates", name, ".xml")) {
    throw std::runtime_error("There is no template " + name);
  }
  Camera& camera = ClearStage(program);
  Scene& scene = program.GetScenes().Active();
  SceneObject& stage = scene.Create("Stage");
  SceneObject& shown = program.GetContent().CreateAsleep({name}, scene, &stage);
  if (shown.Get<Rect>()) {
    stage.Add<Rect>();
    stage.Add<Canvas>();
  }
  shown.SetActive(true);
  scene.WakeUp(shown);
  program.Ui().PlaceAll();
  if (!shown.Get<Rect>()) LookAt(camera, FindBounds(shown));
  for (int frame = 0; frame < 60; ++frame) program.RunFrame(false);  // what opens has opened
}

void ShowTexts(Program&) {}
