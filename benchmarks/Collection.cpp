#include "benchmarks/Benchmark.h"
#include "game/basics/core/Player.h"
#include "game/level/vehicle/CarDetailer.h"
#include "game/wardrobe/carshop/CarShopBodyDatabase.h"

namespace {

struct SceneStart {
  double milliseconds = 0, memory = 0;  // MB
};

/// The main scene begins on level index 1000. What everybody needs has been loaded before.
SceneStart BeginLevel(Game& game) {
  const auto load = [&] {
    game.program->GetScenes().Load("Pelloram");
    game.program->RunFrame(false);
  };
  load();
  return {MillisecondsEach(20, load), ResidentMemory()};
}

/// How much later and larger the scene starts for a player who has everything than for one who has nothing.
void MeasureCollection() {
  Game game;
  auto& properties = game.program->Services().Get<Player>();
  properties.LevelIndex.Set(1000);
  properties.HighestAvailableLevelIndex.Set(1000);
  const SceneStart poor = BeginLevel(game);
  auto& bodies = game.program->Services().Get<CarShopBodyDatabase>();
  for (CarShopBodyInfo& body : bodies.Data().carShopBodyInfos) body.isBought = true;
  bodies.SaveData();
  const CarPartSettings& parts = game.program->Services().Get<CarPartSettings>();
  for (const CarPartType type : {CarPartType::Arch, CarPartType::Pipe}) {
    for (int i = 0; i < static_cast<int>(parts.Parts(type).size()); ++i) {
      game.program->Services().Get<OwnedCarParts>().Acquire(type, i);
    }
  }
  const SceneStart rich = BeginLevel(game);
  Print("collection-start", rich.milliseconds, "ms");
  Print("collection-start-later", rich.milliseconds - poor.milliseconds, "ms");
  Print("collection-memory", rich.memory - poor.memory, "MB");
}

const Benchmark collection("collection", MeasureCollection);

}  // namespace
