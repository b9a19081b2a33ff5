#include <algorithm>
#include <numeric>

#include "benchmarks/Benchmark.h"
#include "game/level/boosters/BoostersController.h"
#include "game/level/collecting/CollectableHandler.h"
#include "game/level/field/FieldKind.h"
#include "game/level/field/LevelMapGenerator.h"
#include "game/level/ground/Car.h"
#include "game/level/selling/CollectableCubeProgress.h"

namespace {

/// The drone comes for 3,000 cubes, more than a level has, and brings them away.
const Benchmark DroneLoad("drone", [] {
  Game game(MakeNullMachine({}), Game::Time::Real);
  Container& services = game.program->Services();
  FieldKind& field = services.Get<LevelMapGenerator>().Kind();
  services.Get<Car>().Object().SetPosition({0, 0, 40});
  services.Get<CollectableCubeProgress>().SetAllCollectableCubesCount(100000);  // the level doesn't end by it
  for (int i = 0; i < 3000; ++i) {
    services.Get<CollectableHandler>().OnForceCubeToBeCollected(field.AcquireCollectable(0, nullptr, false, false));
  }
  game.play->Seconds(1);
  services.Get<BoostersController>().AddTimeBooster(BoosterType::Drone, BoosterPayment::Reward, 600);
  std::vector<double> frames;
  const double made = game.play->Value("coins.made");
  for (int left = 0; left < 120;) {  // two seconds after the delivery the last coins lie
    frames.push_back(Milliseconds([&] { game.program->RunFrame(false); }));
    if (game.play->Value("coins.made") > made && game.play->Value("drone.state") == 0) ++left;
  }
  PrintTimes("drone", frames);
});

}  // namespace
