#include "benchmarks/Benchmark.h"
#include "game/market/shop/ShopScreen.h"

namespace {

/// Opens the shop and scrolls it from end to end, with its pictures. The level is drawn behind it.
void MeasureShop() {
  Game game(MakePictureMachine(), Game::Time::Frames, LevelSequenceType::Cube, 1);  // no offer comes there
  Play& play = *game.play;
  std::vector<double> opening, scrolling;
  const auto frame = [&] {
    game.program->RunFrame(true);
    game.machine->Finish();
  };
  for (int visit = 0; visit < 5; ++visit) {
    game.machine->GetQuality().SetLevel(1);  // it has risen on the way
    frame();
    opening.push_back(Milliseconds([&] {
      play.Get<ShopButton>().button->OnClick.Raise();
      frame();
    }));
    for (int i = 0; i < 20; ++i) opening.push_back(Milliseconds(frame));
    ScrollView& list = *play.Get<ShopScreenReferenceHolder>().scrollRect;
    for (int step = 0; step <= 60; ++step) {
      list.SetNormalizedPosition(1 - static_cast<float>(step) / 60);
      scrolling.push_back(Milliseconds(frame));
    }
    play.Tap("ShopScreen/Area/Close");
    play.Seconds(1);
  }
  PrintTimes("shop-opening", opening);
  PrintTimes("shop-scrolling", scrolling);
}

const Benchmark shop("shop", MeasureShop);

}  // namespace
