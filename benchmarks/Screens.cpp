#include <algorithm>

#include "benchmarks/Benchmark.h"
#include "game/basics/core/SavedData.h"
#include "game/basics/payment/CounterWait.h"

namespace {

void MeasureRestore() {
  Game game(MakeNullMachine({}), Game::Time::Real);
  PlaceCubes(game, 5);
  PlaceCollectables(game, 4096);
  game.play->Seconds(1);  // until they lie
  game.play->Pause();
  game.program->GetScenes().Load("Pelloram");
  double all = 0, longest = 0;
  do {
    const double frame = Milliseconds([&] { game.program->RunFrame(false); });
    all += frame;
    longest = std::max(longest, frame);
  } while (game.play->Value("level.stands") == 0);
  Print("restore", all, "ms");
  Print("restore-longest", longest, "ms");
}

/// Opened, scrolled to its end, a button held, closed.
void MeasureUpgradeScreen() {
  Game game(MakeNullMachine({}), Game::Time::Frames, LevelSequenceType::Cube, 5);  // newcomers are led through it
  game.program->Services().Get<CounterWait>().IncreaseMoney(1e7f);
  game.play->SetDraws(true);
  game.play->Drive({0, 0});
  const auto start = game.program->GetClock().Frame();
  const double all = Milliseconds([&] {
    game.play->DriveTo("UpgradeBuilding/UpgradeZone");
    game.play->Seconds(1.5);
    game.play->Drag("UpgradeScreen/Popup/List", {0, 700});
    game.play->Seconds(1);
    game.play->Drag("UpgradeScreen/Popup/List", {0, -700});
    game.play->Seconds(1);
    game.play->Hold("Engine/Buy", 5);
    game.play->Tap("UpgradeScreen/Popup/Body/Close");
    game.play->Seconds(1);
  });
  Print("upgrade-screen", all / static_cast<double>(game.program->GetClock().Frame() - start), "ms");
}

const Benchmark restore("restore", MeasureRestore);
const Benchmark upgradeScreen("upgrade-screen", MeasureUpgradeScreen);

}  // namespace
