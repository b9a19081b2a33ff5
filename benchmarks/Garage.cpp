#include "benchmarks/Benchmark.h"
#include "game/level/island/IslandTriggers.h"
#include "game/wardrobe/garage/GarageScreen.h"

namespace {

/// Opens the garage and scrolls through each of its rows, with its pictures. The level is drawn behind it until it has
/// come.
void MeasureGarage() {
  Game game(MakePictureMachine());
  Play& play = *game.play;
  auto& garage = play.Get<GarageShopEventsController>();
  const auto frame = [&] {
    game.program->RunFrame(true);
    game.machine->Finish();
  };
  const auto longest = [&](int frames) {
    double worst = 0;
    for (int i = 0; i < frames; ++i) worst = std::max(worst, Milliseconds(frame));
    return worst;
  };
  double making = 0, coming = 0, rows = 0;
  const auto visit = [&] {
    game.machine->GetQuality().SetLevel(1);  // it has risen on the way
    making = Milliseconds([&] { play.Get<ShopCollider>().OnCharacterEnter.Raise(); });
    coming = longest(30);
    rows = 0;
    for (const auto costType : {CarPartCostType::Vip, CarPartCostType::Standard, CarPartCostType::Exclusive}) {
      for (const auto product : {GarageShopProduct::Bodies, GarageShopProduct::Arches, GarageShopProduct::Pipes}) {
        rows = std::max(rows, Milliseconds([&] {
                          garage.ShowRow(costType, product);
                          frame();
                        }));
        for (int i = 0; i < 3; ++i) {
          play.Drag("GarageScreen/Sheet/View", {-700, 0});
          rows = std::max(rows, longest(8));
        }
      }
    }
    garage.Hide();
    play.Seconds(1);
  };
  visit();
  const double memory = ResidentMemory();
  visit();
  Print("garage-making", making, "ms");
  Print("garage-coming", coming, "ms");
  Print("garage-rows", rows, "ms");
  for (int i = 0; i < 3; ++i) visit();
  Print("garage-growth", ResidentMemory() - memory, "MB");
}

const Benchmark garage("garage", MeasureGarage);

}  // namespace
