#include "game/core/GameProperties.h"
#include "game/levelflow/FinalPopups.h"
#include "platform/LocalWorld.h"
#include "tests/game/PlayFixture.h"

namespace {

class LevelEndTest : public PlayTest {};

TEST_F(LevelEndTest, GemsCanBeTripledAsLongAsTheBarRuns) {
  struct Case {
    const char* tapped;
    int tickets;
    double gems;
  };
  constexpr Case cases[] = {
      {"TripleGems/Popup/Get", 1, 15}, {"TripleGems/Popup/Get", 0, 15}, {"TripleGems/NoThanks", 1, 5}, {nullptr, 1, 5}};
  Start();
  play->Start();
  auto& popups = Get<FinalPopupController>();
  for (const Case& it : cases) {
    SCOPED_TRACE(it.gems);
    Get<GameProperties>().TicketsAmount.Set(static_cast<float>(it.tickets));
    const double before = Value("DiamondAmount");
    popups.GetGems();
    play->Seconds(1);
    if (it.tapped) play->Tap(it.tapped);
    play->Until([&] { return !program->Ui().Find("TripleGems/Popup"); }, 40, "the end of the offer");
    EXPECT_EQ(Value("DiamondAmount"), before + it.gems);
    EXPECT_EQ(Value("TicketsAmount"), it.tapped && it.gems == 15 ? 0 : it.tickets);
  }
  Get<LocalWorld>().ads = LocalWorld::Ads::Missing;
  const double before = Value("DiamondAmount");
  popups.GetGems();
  EXPECT_EQ(Value("DiamondAmount"), before + 5);
  play->Seconds(0.5);
  EXPECT_TRUE(program->Ui().Find("GetGems/News"));
}

}  // namespace
