#include <set>

#include "game/basics/core/Player.h"
#include "game/basics/core/Properties.h"
#include "game/basics/core/SavedData.h"
#include "game/basics/localization/Texts.h"
#include "game/basics/payment/CounterWait.h"
#include "game/basics/payment/Payment.h"
#include "game/basics/start/SingletonsLoad.h"
#include "game/basics/ui/Splash.h"
#include "tests/game/PlayFixture.h"

namespace {

TEST_F(PlayTest, TheProgramTakesItsWholeWayToTheIsland) {
  Start();
  std::vector<std::string> scenes;
  for (int frame = 0; frame < 600 && scenes.size() < 3; ++frame) {
    const std::string& name = program->GetScenes().Active().Name();
    if (!name.empty() && (scenes.empty() || scenes.back() != name)) scenes.push_back(name);
    program->RunFrame(false);
  }
  EXPECT_EQ(scenes, (std::vector<std::string>{"Start", "Loader", "Pelloram"}));
}

/// A step of the start whose service is broken.
template <class Step>
class BrokenStep final : public Step {
  Routine Proceed() override {
    co_await NextFrame();
    throw std::runtime_error("It is broken");
  }
};
template <class... Steps>
void BindBroken(Container& container) {
  (container.Single<BrokenStep<Steps>>().template As<Steps>(), ...);
}

TEST_F(PlayTest, NoServiceThatFailsKeepsThePlayerOnTheSplash) {
  Begin();
  Container container("start", program->Services().Parent());
  BindBroken<AnalyticsIdFlow, AttributionFlow, GDPRFlow, ATTFlow, RemoteConfigFlow, AdSdkFlow,
             NotificationsAuthorizationFlow>(container);
  BindSingletonsLoad(container);
  container.Start();
  play->Seconds(1);
  EXPECT_TRUE(container.Get<SingletonsLoad>().Loaded());
}

TEST_F(PlayTest, TheVehicleDrivesToTheFieldButNotOffTheIsland) {
  Begin();
  play->Drive({0, 40});
  EXPECT_GT(Value("vehicle.z"), 37);
  play->Stick({1, 0}, 12);
  EXPECT_LT(Value("vehicle.x"), 21);
  play->Drive({0, 27});
  play->Drive({0, 0});
  for (const glm::vec2 way : {glm::vec2(1, -0.4f), glm::vec2(-0.3f, -1), glm::vec2(-1, 0.2f), glm::vec2(0.2f, 1)}) {
    play->Stick(way, 8);
    EXPECT_LT(std::abs(Value("vehicle.x")), 18);
    EXPECT_GT(Value("vehicle.z"), -30);
    EXPECT_NEAR(Value("vehicle.y"), 0, 0.05);
  }
}

TEST_F(PlayTest, WhoSteersStraightForTheBridgeGlidesOntoIt) {
  Begin();
  for (const float side : {-1.f, 1.f}) {
    play->Drive({0, 24});
    play->Drive({side * 15, 26});
    play->Drive({0, 0});  // along the shore
  }
  play->DriveTo("SellBuilding/Coins");
  play->Drive({0, 24});  // past the fence
}

TEST_F(PlayTest, TheLiftHoldsTheVehicleWhateverTheStickSays) {
  Begin();
  const glm::vec2 lift = play->PlaceOf("UpgradeBuilding/Lift");
  play->Drive(lift + glm::vec2(0, 3));
  play->Stick({0.3f, -1}, 3);
  EXPECT_NEAR(Value("vehicle.x"), lift.x, 0.01);
  EXPECT_NEAR(Value("vehicle.z"), lift.y, 0.01);
}

TEST_F(PlayTest, SavedPropertiesComeBackAfterAPause) {
  Begin();
  Get<Player>().MoneyAmount.Set(120.5f);
  play->Pause();
  Get<Player>().MoneyAmount.Set(7);  // never saved
  Begin();
  EXPECT_EQ(Value("MoneyAmount"), 120.5);
}

/// Two features under one key would overwrite each other in players' saves.
TEST_F(PlayTest, AllThatIsKeptHasAKeyOfItsOwn) {
  Start({.screen = "chestRoom"});  // else the ready screens have no properties
  play->Seconds(0.1);
  // Written without a PROPERTY:
  std::set<std::string_view> keys{"Purchases",
                                  "iap_purchases_statistics",
                                  "LocalStoreProducts",
                                  "OwedPrizes",
                                  "highestAvailableIndexParsed",
                                  "FirstTimeShopOpened",
                                  "GetDiamondsButton",
                                  "MissionsForDayContainerImpl",
                                  "RateUsShown",
                                  "buttonPressedParam",
                                  "unlockRandomDay"};
  const std::size_t others = keys.size();
  for (const FigureSource* source : program->Services().Parent()->GetAll<FigureSource>()) {
    const auto* properties = dynamic_cast<const Properties*>(source);
    if (!properties) continue;
    for (const Properties::Entry* entry : properties->Entries()) {
      EXPECT_TRUE(keys.insert(entry->Key()).second) << entry->Name() << " has the key of another: " << entry->Key();
    }
  }
  EXPECT_GT(keys.size(), others);
}

TEST_F(PlayTest, TheVeryRichKeepEveryCoin) {
  constexpr double fortune = 9'007'199'254'740'000;  // nearly 2^53
  Begin();
  Get<CounterWait>().IncreaseMoney(fortune);
  Get<CounterWait>().IncreaseMoney(3);
  Get<Payment>().Pay(Price::Coins(1), Grant());
  play->Pause();
  Begin();
  EXPECT_EQ(Value("MoneyAmount"), fortune + 2);
}

TEST_F(PlayTest, AChosenLevelStartsAfresh) {
  Begin();
  Get<Player>().MoneyAmount.Set(50);
  play->Pause();
  Begin(8);
  EXPECT_EQ(Value("LevelIndex"), 7);
  EXPECT_EQ(Value("MoneyAmount"), 0);
}

TEST_F(PlayTest, TheFirstSceneWaitsWithItsDiagnostics) {
  Start({.stopsAtDiagnostics = true});
  play->Seconds(1);
  EXPECT_EQ(program->GetScenes().Active().Name(), "Start");
  play->Tap("Continue");
  play->Start();
}

TEST_F(PlayTest, TheCoverStaysWhenTheNextSceneIsAskedForAsItGoes) {
  Begin();
  Splash& splash = Get<Splash>();
  Scenes& scenes = program->GetScenes();
  splash.Show();
  scenes.Load("Pelloram");
  play->Seconds(0.3);
  splash.Show();
  play->Seconds(1);  // the next scene is still being read
  EXPECT_FALSE(splash.Loaded());
  scenes.Load("Pelloram");
  play->Seconds(1);
  EXPECT_TRUE(splash.Loaded());
}

TEST_F(PlayTest, TheMainSceneIsBuiltAgainWithoutLeavingAnything) {
  Begin();
  const auto reload = [&] {
    program->GetScenes().Load("Pelloram");
    play->Seconds(0.1);
  };
  reload();
  const double objects = Value("objects");
  for (int i = 0; i < 10; ++i) reload();
  EXPECT_EQ(Value("objects"), objects);
}

/// Each template can be made, each language file is whole: a typo is found here, with its file and line.
TEST_F(PlayTest, AllContentCanBeRead) {
  Begin();
  Content& content = program->GetContent();
  Scene& scene = program->GetScenes().Active();
  const std::filesystem::path templates = content.Folder() / "templates";
  for (const auto& file : std::filesystem::recursive_directory_iterator(templates)) {
    if (!file.is_regular_file()) continue;
    const std::string name = std::filesystem::relative(file, templates).replace_extension();
    EXPECT_NO_THROW(content.CreateAsleep({name}, scene, nullptr).Destroy());
  }
  for (int language = 0; language < LanguageCount; ++language) {
    EXPECT_NO_THROW(ReadGameTexts(content, static_cast<Language>(language)));
  }
}

}  // namespace
