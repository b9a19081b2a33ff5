#include "engine/ui/WorldLabel.h"
#include "game/level/selling/DollarHandler.h"
#include "game/level/selling/RewardCoin.h"
#include "tests/game/PlayFixture.h"

namespace {

class SellingTest : public PlayTest {
 protected:
  void SetUp() override { Begin(); }
  std::vector<const SceneObject*> Rising() {
    std::vector<const SceneObject*> labels;
    for (const SceneObject& label : Get<Scene>().FindRoot("Dollars")->Children()) {
      if (label.IsActive()) labels.push_back(&label);
    }
    return labels;
  }
};

TEST_F(SellingTest, SumsRiseAndComeBackToBeShownAgain) {
  auto& dollars = Get<DollarHandler>();
  dollars.CreateDollar({3, 0, 4}, 25);
  ASSERT_EQ(Rising().size(), 1u);
  EXPECT_EQ(Rising()[0]->Get<WorldLabel>()->Text(), "+25$");
  play->Seconds(0.2);
  EXPECT_GT(Rising().at(0)->Position().y, 8);
  for (int i = 0; i < 200; ++i) dollars.CreateDollarWithParticles({3, 2, 4});
  EXPECT_EQ(Rising().size(), 128u);
  play->Seconds(0.5);
  EXPECT_TRUE(Rising().empty());
  dollars.CreateDollar({3, 0, 4}, 5);
  EXPECT_EQ(Rising().size(), 1u);
}

TEST_F(SellingTest, ACoinThatLeapsAwayIsWholeWhenItIsUsedAgain) {
  auto& coins = Get<RewardCoinFactory>();
  SceneObject& coin = coins.Create();
  const glm::vec3 size = coin.LocalScale();
  coins.PlayDefaultCollectAnimation(coin);
  play->Seconds(0.25);
  EXPECT_GT(coin.Position().y, 7);
  EXPECT_TRUE(coin.IsActive());
  play->Seconds(0.25);
  EXPECT_FALSE(coin.IsActive());
  EXPECT_EQ(&coins.Create(), &coin);
  EXPECT_EQ(coin.LocalScale(), size);
}

}  // namespace
