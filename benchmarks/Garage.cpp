#include "benchmarks/Benchmark.h"
#include "game/garage/GarageScreen.h"

namespace {

/// Opens the garage and scrolls through each of its rows, with its pictures.
void MeasureGarage() {
  Game game(MakePictureMachine());
  Play& play = *game.play;
  play.Drive({0, 0});
  auto& garage = game.program->Services().Get<GarageShopEventsController>();
  const auto longest = [&](int frames) {
    double worst = 0;
    for (int i = 0; i < frames; ++i) {
      worst = std::max(worst, Milliseconds([&] {
                         game.program->RunFrame(true);
                         game.machine->Finish();
                       }));
    }
    return worst;
  };
  const auto visit = [&](bool scrolls) {
    double opening = 0, rows = 0;
    play.Drive({-1, -8});
    play.Drive({-6.6f, -11.6f}, [&] { return garage.IsShown(); });
    opening = longest(30);
    for (const CarPartCostType costType :
         {CarPartCostType::Vip, CarPartCostType::Standard, CarPartCostType::Exclusive}) {
      for (const auto product : {GarageShopProduct::Bodies, GarageShopProduct::Arches, GarageShopProduct::Pipes}) {
        if (!scrolls) break;
        garage.ShowRow(costType, product);
        rows = std::max(rows, longest(3));
        for (int i = 0; i < 4; ++i) {
          play.Drag("GarageScreen/Sheet/View", {-700, 0});
          rows = std::max(rows, longest(10));
        }
      }
    }
    garage.Hide();
    play.Seconds(1);
    return std::pair(opening, rows);
  };
  visit(true);  // models are read when they are first seen
  const double memory = ResidentMemory();
  const auto [opening, rows] = visit(true);
  Print("garage-opening", opening, "ms");
  Print("garage-rows", rows, "ms");
  for (int i = 0; i < 5; ++i) visit(true);
  Print("garage-growth", ResidentMemory() - memory, "MB");
}

const Benchmark garage("garage", MeasureGarage);

}  // namespace
