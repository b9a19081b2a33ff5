#include "benchmarks/Benchmark.h"
#include "engine/ui/Controls.h"
#include "game/daily/luckyspin/LuckySpinRules.h"
#include "game/daily/luckyspin/LuckySpinScreen.h"
#include "game/daily/slotmachine/SlotMachineScreen.h"

namespace {

/// A turn of three seconds, beside the same machine at rest (-rest) and the field (-field): without drawing, and on a
/// software renderer (-picture).
void MeasureMachine(const std::string& name, const std::string& object, int level, void (*turn)(Game&)) {
  constexpr int frames = 180;
  const auto measure = [](Game& game, bool draws) {
    return MillisecondsEach(frames, [&] {
      game.program->RunFrame(draws);
      game.machine->Finish();
    });
  };
  for (const bool draws : {false, true}) {
    Game game(draws ? MakePictureMachine() : MakeNullMachine({}), Game::Time::Frames, LevelSequenceType::Cube, level);
    const std::string ending = draws ? "-picture" : "";
    game.play->Seconds(1);
    Print(name + "-field" + ending, measure(game, draws), "ms");
    game.play->Tap(object + "Button");
    game.play->Seconds(1.5);
    Print(name + "-rest" + ending, measure(game, draws), "ms");
    turn(game);
    Print(name + ending, measure(game, draws), "ms");
  }
}

void MeasureWheel() {
  MeasureMachine("wheel", "LuckySpin", 6, [](Game& game) {
    game.play->Get<Scene>().FindFirst<LuckySpinWheel>()->Spin(LuckySpinRules::GetFinalAngle(5, 0.5f));
  });
}

void MeasureSlots() {
  MeasureMachine("slots", "SlotMachine", 8, [](Game& game) {
    const auto* parts = game.play->Get<Scene>().FindFirst<SlotMachineScreenReferenceHolder>();
    for (const auto& reel : parts->reels) reel->Spin("Tickets");
    parts->lamps->SpinAnimation();
  });
}

const Benchmark wheel("wheel", MeasureWheel);
const Benchmark slots("slots", MeasureSlots);

}  // namespace
