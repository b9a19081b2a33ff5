#include <fmt/format.h>

#include "benchmarks/Benchmark.h"
#include "engine/ui/ModelView.h"
#include "engine/ui/UiSystem.h"
#include "engine/view/MeshRenderer.h"

namespace {

/// Twelve vehicles in cells over the game, as a garage shows them: while they stand still, and while all turn.
void MeasureModels() {
  Game game(MakePictureMachine());
  const auto draw = [&] {
    game.program->RunFrame(true);
    game.machine->Finish();
  };
  const double before = MillisecondsEach(60, draw);
  Scene& scene = game.program->GetScenes().Active();
  SceneObject& canvas = scene.Create("Canvas");
  canvas.Add<Rect>();
  canvas.Add<Canvas>();
  std::vector<ModelView*> views;
  for (int i = 0; i < 12; ++i) {
    SceneObject& cell = scene.Create("Cell", &canvas);
    cell.Add<Rect>([&](Rect& rect) {
      rect.size = {230, 280};
      rect.position = {i % 4 * 250 - 375, i / 4 * 300 - 300};
    });
    views.push_back(&cell.Add<ModelView>());
    scene.Create("Body", &cell).Add<MeshRenderer>([&](MeshRenderer& body) {
      body.mesh = {fmt::format("vehicle/bodies/{}", i)};
    });
    for (const glm::vec3 place : {glm::vec3(-0.9f, 0.5f, 1), {0.9f, 0.5f, 1}, {-0.9f, 0.5f, -1}, {0.9f, 0.5f, -1}}) {
      SceneObject& wheel = scene.Create("Wheel", &cell);
      wheel.SetLocalPosition(place);
      wheel.Add<MeshRenderer>([](MeshRenderer& shown) { shown.mesh = {"vehicle/wheels/1"}; });
    }
  }
  Print("models-first", Milliseconds(draw) - before, "ms");
  Print("models", MillisecondsEach(60, draw) - before, "ms");
  for (ModelView* view : views) view->spin = 60;
  Print("models-turning", MillisecondsEach(60, draw) - before, "ms");
}

const Benchmark models("models", MeasureModels);

}  // namespace
