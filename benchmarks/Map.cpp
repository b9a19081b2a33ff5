#include <algorithm>

#include "benchmarks/Benchmark.h"
#include "game/map/MapTransition.h"

namespace {

/// The longest frame from the island to the open map: the one that builds it behind the curtain.
void MeasureMap() {
  Game game(MakePictureMachine());
  game.program->Services().Get<MapTransitionController>().ShowMap();
  double longest = 0;
  for (int frame = 0; frame < 90; ++frame) {
    longest = std::max(longest, Milliseconds([&] { game.program->RunFrame(true); }));
  }
  Print("map", longest, "ms");
}

const Benchmark map("map", MeasureMap);

}  // namespace
