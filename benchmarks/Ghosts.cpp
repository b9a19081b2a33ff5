#include "benchmarks/Benchmark.h"
#include "game/basics/core/StartOptions.h"
#include "game/level/ghosts/GhostPlayersController.h"

namespace {

/// What twenty ghosts add to a frame.
const Benchmark Ghosts("ghosts", [] {
  constexpr int count = 20;
  Game game(MakeNullMachine({}), Game::Time::Frames, LevelSequenceType::Cube, 6);
  const auto frame = [&] { game.program->RunFrame(false); };
  const double before = MillisecondsEach(3000, frame);
  Container& services = game.program->Services();
  services.Get<StartOptions>().ghosts = count;
  auto& controller = services.Get<GhostPlayersController>();
  controller.CreateBots();
  const double all = MillisecondsEach(3000, frame) - before;
  Print("ghosts", all * count / static_cast<double>(controller.Ghosts().size()), "ms");
});

}  // namespace
