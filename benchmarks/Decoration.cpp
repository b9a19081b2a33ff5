#include "benchmarks/Benchmark.h"
#include "game/level/decoration/CollectLeftCubes.h"
#include "game/level/decoration/DecorationStarter.h"
#include "game/level/ground/Car.h"
#include "game/level/selling/CollectableCubeProgress.h"

namespace {

/// Frames until the condition holds, in milliseconds.
std::vector<double> FramesUntil(Game& game, const std::function<bool()>& ends) {
  std::vector<double> frames;
  while (!ends()) frames.push_back(Milliseconds([&] { game.program->RunFrame(false); }));
  return frames;
}

/// A place is built from the first box to the last object.
const Benchmark Building("decoration", [] {
  Game game(MakeNullMachine({}), Game::Time::Real);
  Play& play = *game.play;
  game.program->Services().Get<DecorationStarter>().ShowDecoration();
  const auto frames = FramesUntil(game, [&] {
    if (play.Value("decoration.waits") == 1) {
      const auto x = static_cast<float>(play.Value("decoration.x")), z = static_cast<float>(play.Value("decoration.z"));
      game.program->Services().Get<Car>().Object().SetPosition({x, 0, z - 3});
    }
    return play.IsLevelOver();
  });
  PrintTimes("decoration", frames);
});

/// A thousand cubes that lie about fly to the shredder at once.
const Benchmark Collecting("collect-left", [] {
  Game game(MakeNullMachine({}), Game::Time::Real);
  PlaceCollectables(game, 1000);
  game.play->Seconds(2);  // they lie
  auto& cubes = game.program->Services().Get<CollectAllCubeController>();
  game.program->Services().Get<CollectableCubeProgress>().SetAllCollectableCubesCount(100000);
  Print("collect-left-pay", Milliseconds([&] { cubes.SellAllCollectableCubes(); }), "ms");
  cubes.RemoveAllCollectableCubes();
  int left = 180;
  const auto frames = FramesUntil(game, [&] { return --left == 0; });
  PrintTimes("collect-left", frames);
});

}  // namespace
