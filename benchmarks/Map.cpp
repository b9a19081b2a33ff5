#include <algorithm>

#include "benchmarks/Benchmark.h"
#include "game/journey/map/MapTransition.h"

namespace {

/// From the island to the open map: the longest frame is the one that builds it behind the curtain. The first picture
/// of it comes on top.
void MeasureMap() {
  Game game(MakePictureMachine());
  game.program->Services().Get<MapTransitionController>().ShowMap();
  double longest = 0;
  for (int frame = 0; frame < 60; ++frame) {
    longest = std::max(longest, Milliseconds([&] { game.program->RunFrame(false); }));
  }
  Print("map", longest, "ms");
  Print("map-picture", Milliseconds([&] { game.program->RunFrame(true); }), "ms");
}

const Benchmark map("map", MeasureMap);

}  // namespace
