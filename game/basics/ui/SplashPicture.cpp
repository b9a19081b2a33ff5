#include "game/basics/ui/SplashPicture.h"

#include <glm/gtc/constants.hpp>

#include "engine/base/Random.h"
#include "engine/view/Camera.h"
#include "game/basics/core/SceneObjectExtensions.h"
#include "game/basics/materials/CubeMeshes.h"

namespace {

constexpr int StageLayer = 20;  // nothing else stands on it
constexpr int Columns = 60;
constexpr int TrunkLayers = 6, OnTheLastLayer = 7;
constexpr int FlyingCubes = 20;

struct Patch {
  float z;  // of its near edge; the camera looks along z
  int rows;
};
constexpr Patch Patches[] = {{-6.6f, 18}, {4.2f, 24}, {19, 22}};

/// Where the vehicle has been and its blades are now.
bool IsCut(glm::vec2 place, glm::vec2 ahead) {
  const float along = glm::dot(place, ahead), aside = std::abs(place.x * ahead.y - place.y * ahead.x);
  return (along < 2.3f && aside < 2.2f) || (glm::distance(place, ahead * 2.6f) < 2.35f && along < 3.6f);
}

}  // namespace

void SplashCubes::Draw(ViewSystem& view) {
  Random random(7);
  const SharedMesh& standing = CubeMeshes::Shared(assets_, 1);
  const SharedMesh& loose = CubeMeshes::SharedLoose(assets_);
  const auto batch = [&](const SharedMesh& mesh, std::size_t look, bool castsShadow) {
    Material material{Shader::Textured, assets_.Texture(looks[look].texture)};
    material.farColour = looks[look].farColour;
    return view.Batch({mesh.id, 0, material, castsShadow, Object().Layer()}, mesh.bounds);
  };
  const auto add = [&](BatchId to, const Pose& pose, float light) {
    view.AddMoving(to, MakeInstance(pose, PackedColour::Of({light, light, light, 1})));
  };

  const glm::vec3 forward = vehicle->Forward();
  const glm::vec2 ahead(forward.x, forward.z);
  for (std::size_t look = 0; look < 3; ++look) {
    const BatchId field = batch(standing, look, true);
    for (int row = 0; row < Patches[look].rows; ++row) {
      for (int column = 0; column < Columns; ++column) {
        const glm::vec2 place((static_cast<float>(column) - (Columns - 1) / 2.f) * CubeMeshes::Pitch,
                              Patches[look].z + static_cast<float>(row) * CubeMeshes::Pitch);
        const float light = ((row + column) % 2 ? 0.94f : 0.985f) * random.Range(0.98f, 1.01f);
        if (!IsCut(place, ahead)) add(field, {{place.x, 0.02f, place.y}, {1, 0, 0, 0}, glm::vec3(1)}, light);
      }
    }
  }

  for (int layer = 0; layer < TrunkLayers; ++layer) {
    const BatchId load = batch(loose, static_cast<std::size_t>(2 - layer / 2), true);
    for (int i = 0; i < (layer == TrunkLayers - 1 ? OnTheLastLayer : 9); ++i) {
      const Pose pose{{static_cast<float>(i % 3 - 1) * 0.545f, 1.33f + static_cast<float>(layer) * 0.53f,
                       -1.18f + static_cast<float>(i / 3 - 1) * 0.545f},
                      FromEuler({0, random.Range(-3.f, 3.f), 0}),
                      glm::vec3(0.89f)};
      add(load, Combine(vehicle->WorldPose(), pose), 1);
    }
  }

  // Two fans, to the left and to the right of the vehicle.
  for (int i = 0; i < FlyingCubes; ++i) {
    const float side = i % 2 ? 1.f : -1.f, share = static_cast<float>(i / 2) / 9;
    const float angle = glm::half_pi<float>() - side * (0.62f + share * 0.98f);
    const float distance = 3.7f + static_cast<float>(i % 3) * 0.5f;
    const glm::vec3 turn(random.Range(-46.f, 46.f), random.Range(0.f, 344.f), random.Range(-46.f, 46.f));
    add(batch(loose, i % 3 == 2 ? 1 : 0, false),
        {{0.2f + std::cos(angle) * distance * 0.93f, 1.6f + std::sin(angle) * distance * 1.12f,
          0.6f - static_cast<float>(i % 4) * 0.5f},
         FromEuler(turn),
         glm::vec3(0.85f + static_cast<float>(i * 5 % 7) * 0.085f)},
        1);
  }
}

void SplashPicture::OnUpdate() {
  if (picture_.Size() == view_.ScreenSize()) return;
  picture_ = DrawnTexture(renderer_, view_.ScreenSize());

  Scene& scene = Object().GetScene();
  SceneObject& set = content_.CreateAsleep(stage, scene, nullptr);
  SceneObjectExtensions::SetLayerToObjAndChildren(set, StageLayer);
  scene.WakeUp(set);
  Camera& camera = *set.GetInChildren<Camera>();
  camera.layers = 1 << StageLayer;
  camera.target = &picture_;
  view_.SetShadowCentre({0, 0, 0});
  view_.DrawNow(camera);
  set.Destroy();
  Object().Get<RawImage>()->SetTexture(picture_.Id());
}
