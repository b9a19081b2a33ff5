#include <nlohmann/json.hpp>

#include "engine/ui/Canvas.h"
#include "game/basics/core/KeyValueStore.h"
#include "game/basics/core/PluginProperties.h"
#include "game/basics/core/SavedData.h"
#include "game/basics/ui/PopupFrame.h"
#include "game/level/boosters/BoosterGetScreen.h"
#include "game/level/field/LevelMapGenerator.h"
#include "game/level/vehicle/BladeView.h"
#include "game/workshop/development/BladeColliderResizer.h"
#include "game/workshop/development/DevelopmentPanel.h"
#include "game/workshop/development/FrameRates.h"
#include "game/workshop/development/LevelChanger.h"
#include "game/workshop/development/ShakeDetector.h"
#include "tests/game/PlayFixture.h"

namespace {

TEST(LevelChanger, ExtendsTheMapToTheLevel) {
  struct Case {
    const char* map;
    int levelIndex;
    std::string active, stars;  // one sign for each level
  };
  const Case cases[] = {
      {"", 0, "1", "0"},
      {"", 2, "001", "110"},
      {"{broken", 1, "01", "10"},
      {R"({"mapLevelsData": [3]})", 1, "01", "10"},
      {R"({"mapLevelsData": [{"isActive": false, "starCount": 3}, {"isActive": true, "starCount": 2}]})", 1, "01",
       "32"},
      {R"({"mapLevelsData": [{"isActive": false, "starCount": 3}, {"isActive": true, "starCount": 2}]})", 4, "00001",
       "31110"},
  };
  for (const Case& it : cases) {
    SCOPED_TRACE(it.map);
    std::string active, stars;
    const auto map = nlohmann::json::parse(MapUpTo(it.levelIndex, it.map));
    for (const auto& level : map.at("mapLevelsData")) {
      active += level.at("isActive").get<bool>() ? '1' : '0';
      stars += std::to_string(level.at("starCount").get<int>());
    }
    EXPECT_EQ(active, it.active);
    EXPECT_EQ(stars, it.stars);
  }
}

TEST(FpsDataSource, SlowPicturesCountOnlyOnceTheGameHasSettled) {
  FpsDataSource source({.frameRange = 4, .lowestFpsCount = 2, .thresholdFps = 30, .framesToSettle = 5});
  const auto window = [&](std::vector<int> rates) {
    for (const int rate : rates) source.Add(rate);
  };
  window({60, 1, 60, 60});  // the scene has just begun
  EXPECT_EQ(source.LowestFps(), -1);
  source.StartIdleMeasuring();
  EXPECT_THROW(source.StartIdleMeasuring(), std::logic_error);
  window({60, 20, 40, 60});
  window({50, 50, 50, 50});
  window({60, 60, 60, 60});
  EXPECT_EQ(source.StopIdleMeasuring(), ((45 + 50) / 2 + 60) / 2);
  EXPECT_EQ(source.LowestFps(), 20);
  EXPECT_EQ(source.FramesDropCount(), 1);
  EXPECT_EQ(source.LowestAverageFps(), (1 + 60 + 20 + 40 + 50 + 50 + 60 + 60) / 8);
  source.SetLowestFpsCount(1);
  source.Pause();
  window({60, 2, 60, 60});
  EXPECT_EQ(source.LowestFps(), 20);
  source.StartIdleMeasuring();
  EXPECT_EQ(source.StopIdleMeasuring(), -1);
}

TEST(FrameRates, SurviveAnyFrame) {
  FrameRates rates(3);
  for (const double seconds : {0.02, 0.05, 0.}) rates.Add(seconds);
  EXPECT_EQ(std::tuple(rates.Highest(), rates.Average(), rates.Lowest()), std::tuple(1000, 356, 20));
}

TEST(ShakeDetector, KnowsAShakeFromATurn) {
  ShakeDetector detector;
  std::string shakes;
  const auto feel = [&](int frames, const std::function<glm::vec3(int)>& acceleration) {
    int count = 0;
    for (int i = 0; i < frames; ++i) count += detector.Feel(acceleration(i));
    shakes += std::to_string(count);
  };
  const auto shaking = [](int i) { return glm::vec3(i % 2 ? 3 : -3, 1, 0); };
  const auto still = [](int) { return glm::vec3(0, 1, 0); };
  feel(1, still);
  feel(28, shaking);  // the panel has only just come
  feel(1, shaking);
  feel(90, shaking);
  feel(60, still);
  feel(60, [](int) { return glm::vec3(0, -0.9f, 0); });  // upside down
  EXPECT_EQ(shakes, "001300");
}

class DevelopmentTest : public PlayTest {
 protected:
  void Open() {
    program->Input().Push({InputEvent::Kind::KeyDown, {}, 'D' - '@'});
    play->Seconds(0.1);
  }
};

TEST_F(DevelopmentTest, PanelChangesWhatItSays) {
  Begin();
  EXPECT_FALSE(program->Ui().Find("DevelopmentPanel/Overlay"));
  Open();
  play->Tap("Money/Give2");
  play->Tap("Gems/Give3");
  EXPECT_EQ(Value("MoneyAmount"), 10'000);
  EXPECT_EQ(Value("DiamondAmount"), 50);
  play->Tap("Ads/Switch/Toggle");
  play->Tap("Level/Step4");
  play->Tap("Level/Step4");
  play->Until([this] { return Value("LevelIndex") == 2; }, 3, "the third level");
  play->Start();
  EXPECT_EQ(Get<KeyValueStore>().GetInt("devPanel_AdsDisabled"), 1);
  EXPECT_EQ(Value("HighestAvailableLevelIndex"), 2);
  Open();
  play->Drag("DevelopmentPanel/Overlay/List", {0, 700});
  play->Seconds(1);
  play->Tap("Clear/Clear");
  play->Seconds(1);
  play->Start();
  EXPECT_EQ(Value("LevelIndex"), 0);
  EXPECT_EQ(Value("DiamondAmount"), 0);
}

TEST_F(DevelopmentTest, AnUnlockedLevelGoesOnBeingSaved) {
  Begin();
  Get<DevelopmentLevelsReferenceHolder>().unlockButton->OnClick.Raise();
  EXPECT_EQ(Value("level.passed"), 1);
  play->Pause();
  Begin();
  EXPECT_EQ(Value("level.passed"), 1);
}

TEST_F(DevelopmentTest, SlidersSayWhatTheyMeanShortly) {
  Begin();
  const Slider& slider = *Get<ZoomReferenceHolder>().sliders.front();
  for (const auto& [value, text] : {std::pair{0.5f, "0.50"}, {1.f, "1"}, {50.f, "50.0"}, {150.f, "150"}}) {
    slider.OnValueChanged.Raise(value);
    EXPECT_EQ(slider.Object().Find("Value")->Get<Label>()->Text(), text);
  }
}

TEST_F(DevelopmentTest, CubesCanBeTunedOnceTheirRowsAreOn) {
  Begin();
  const auto click = [this](Ref<SceneObject>& row, const char* button) {
    row->Find(button)->Get<Button>()->OnClick.Raise();
  };
  auto& rows = Get<CubePluginsReferenceHolder>();
  for (int i = 0; i < 5; ++i) click(rows.powerRow, "Increase");
  EXPECT_EQ(Get<KeyValueStore>().GetInt("devPanel_CutLevel"), 3);
  click(rows.colourRow, "Increase");
  play->Seconds(2);
  click(rows.colourRow, "Decrease");  // back where it was: nothing changes
  play->Seconds(2);
  EXPECT_EQ(Get<KeyValueStore>().GetInt("devPanel_AdjustmentTextureIndex"), 0);
  click(rows.colourRow, "Increase");
  play->Seconds(3.2);
  play->Start();
  play->Seconds(4);  // it stays so, though the switch is off
  EXPECT_EQ(Get<KeyValueStore>().GetInt("devPanel_AdjustmentTextureIndex"), 1);
}

TEST_F(DevelopmentTest, BladesCanBeTriedWithOtherTriggers) {
  Begin();
  const BoxCollider &left = *Get<BladesParent>().triggers[0], &right = *Get<BladesParent>().triggers[1];
  const float wide = right.size.x, ahead = right.centre.z;
  auto& resizer = Get<BladeColliderResizer>();
  resizer.UpdateWide(2);
  resizer.UpdateLenght();
  for (const BoxCollider* trigger : {&left, &right}) {
    EXPECT_FLOAT_EQ(trigger->size.x, wide + 1);
    EXPECT_FLOAT_EQ(std::abs(trigger->centre.x), (wide + 1) / 2);
    EXPECT_GT(trigger->centre.z, ahead);
  }
  EXPECT_LT(left.centre.x, right.centre.x);
  resizer.UpdateWide(0);
  EXPECT_FLOAT_EQ(right.size.x, wide);
}

TEST_F(DevelopmentTest, AHiddenDisplayHidesItsPopupsToo) {
  Begin();
  const auto toggle = [this] {
    Open();
    SceneObject& row = *Get<DevelopmentSwitchesReferenceHolder>().displaySwitch;
    row.Parent()->SetActive(true);
    row.Find("Toggle")->Get<Button>()->OnClick.Raise();
    Open();
  };
  toggle();
  play->Pause();
  Begin();
  SceneObject& popup = Get<BoostersGetScreenReferenceHolder>().Object();
  PopupFrame::Show(popup);
  play->Seconds(1);
  EXPECT_EQ(popup.Get<CanvasGroup>()->alpha, 0);
  EXPECT_FALSE(program->Ui().FindTouch(*program->Ui().Find("Settings")).reaches);
  PopupFrame::Hide(popup);
  toggle();
  EXPECT_TRUE(program->Ui().FindTouch(*program->Ui().Find("Settings")).reaches);
}

TEST_F(DevelopmentTest, PlayersHaveNone) {
  Begin();
  Get<KeyValueStore>().SetInt("devPanel_AdsDisabled", 1);
  Get<KeyValueStore>().SetInt("devPanel_UIHidden", 1);
  play->Pause();
  development = false;
  Start();
  play->Start();
  Open();
  EXPECT_FALSE(program->GetScenes().Active().FindFirst<FPSDisplayComponent>(true));
  EXPECT_FALSE(Get<PelloramPluginProperties>().AdsDisabled());
  EXPECT_FALSE(Get<PelloramPluginProperties>().UIHiderActive());
}

TEST_F(DevelopmentTest, NothingIsLeftOfTwoHundredScenes) {
  Start({.guide = true});  // its routines wait for something all the time
  play->Start();
  std::tuple<double, int> usual;
  for (int i = 0; i < 200; ++i) {
    Get<SavedData>().SaveSoon();
    play->ChangeLevel(1 + i % 2);
    EXPECT_EQ(Get<LevelMapGenerator>().GetLoadedLevelType(), LoadedLevelType::Fresh);
    const std::tuple now(Value("objects"), Get<Routines>().Count());
    if (i == 9) usual = now;
    if (i > 9 && i % 2 == 1) {
      ASSERT_EQ(now, usual) << i;
    }
  }
}

}  // namespace
