#include <algorithm>

#include "benchmarks/Benchmark.h"
#include "game/bonuslevels/SandDeformer.h"

namespace {

constexpr float PartSize = 38.4f;

/// A sphere on winding ways through a field: heights, light and volume of each physics step.
void MeasureDigging(const std::string& name, float meshStep, float radius) {
  Game game;
  Container container("Sand", &game.program->Services());
  BindSandLevelMeshGenerator(container);
  BindSandLevelMeshDeformer(container);
  container.Start();
  SceneObject& object = game.program->GetScenes().Active().Create("Sand");
  auto& sand = object.Add<SandLevelProceduralMeshComponent>([&](SandLevelProceduralMeshComponent& made) {
    made.meshVolume = object.Add<BoxCollider>([](BoxCollider& box) {
      box.isTrigger = true;
      box.size = {PartSize, 2, PartSize};
      box.centre.y = 1;
    });
    made.meshRenderer = object.Add<MeshRenderer>();
  });
  SandLevelProceduralMeshSettings settings;
  settings.meshStep = meshStep;
  container.Get<SandLevelMeshGenerator>().Generate(settings, sand, {});

  constexpr int steps = 5000;
  constexpr float way = 6 * PhysicsWorld::StepSeconds;  // 6 units a second
  std::vector<double> all;
  glm::vec3 centre(0, 0.8f * radius, 0);
  for (int i = 0; i < steps; ++i) {
    const float turn = 0.004f * static_cast<float>(i) + 2 * std::sin(0.01f * static_cast<float>(i));
    centre.x = std::clamp(centre.x + way * std::cos(turn), -17.f, 17.f);
    centre.z = std::clamp(centre.z + way * std::sin(turn), -17.f, 17.f);
    all.push_back(
        Milliseconds([&] { container.Get<SandLevelMeshDeformer>().DeformMesh(sand.MeshInfo(), centre, radius); }));
  }
  double sum = 0;
  for (const double one : all) sum += one;
  std::sort(all.begin(), all.end());
  Print(name, sum / steps, "ms");
  Print(name + "-99", all[steps * 99 / 100], "ms");
}

const Benchmark sand("sand", [] {
  MeasureDigging("sand", 0.2f, 2.8f);
  MeasureDigging("sand-wide", 0.6f, 8);
});

}  // namespace
