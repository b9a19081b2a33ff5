#include "engine/ui/Graphics.h"
#include "game/basics/payment/Payment.h"
#include "game/market/shop/QuickPurchaseScreen.h"
#include "tests/game/PlayFixture.h"

namespace {

class ShopTest : public PlayTest {};

TEST_F(ShopTest, WhoLacksGemsIsLedToSome) {
  Begin();
  Get<Payment>().AskForMore(Currency::Gems);
  play->Seconds(0.5);
  EXPECT_TRUE(Get<QuickPurchaseScreenEventController>().IsShown());
  play->Tap("QuickGems/Popup/Big/Buy");
  play->Seconds(0.5);
  EXPECT_EQ(program->Ui().Find("Sheet/Buy/Text")->Get<Label>()->Text(), "BUY");
  play->Tap("Sheet/Buy");
  play->Seconds(0.5);
  EXPECT_EQ(Value("DiamondAmount"), 55);
  play->Tap("QuickGems/Popup/Close");
  play->Until([this] { return !Get<QuickPurchaseScreenEventController>().IsShown(); }, 1, "the level");
}

}  // namespace
