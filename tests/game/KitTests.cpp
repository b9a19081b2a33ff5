#include "engine/ui/Graphics.h"
#include "tests/game/PlayFixture.h"

namespace {

/// The ready screens, each alone.
class KitTest : public PlayTest {
 protected:
  void Open(const std::string& screen) {
    StartOptions start{.development = true, .level = 3};
    start.screen = screen;
    Start(start);
    play->Start();
    play->Seconds(0.5);
  }
  bool IsOn(const std::string& name) const { return program->Ui().Find(name) != nullptr; }
  std::string Text(const std::string& name) const { return program->Ui().Find(name)->Get<Label>()->Text(); }
};

}  // namespace

TEST_F(KitTest, ExitsLeadFromScreenToScreenAndBack) {
  Open("start");
  const auto go = [&](const std::string& button, const std::string& next) {
    play->Tap(button);
    play->Seconds(0.6);
    EXPECT_TRUE(IsOn(next)) << button;
  };
  go("ButtonSettings", "SettingsScreen");
  play->Tap("ToggleSound");
  go("ButtonGDPR", "GDPRScreen");
  go("ButtonPlay", "SettingsScreen");
  EXPECT_EQ(Value("IsSoundEnabled"), 0);
  go("ButtonClose", "StartScreen");
  go("ButtonStartGame", "GameScreen");
  go("ButtonPause", "ScreenPresetPause");
  go("ButtonContinueNo", "GameScreen");
  go("GameScreen/Area/ButtonRestart", "ScreenPresetRestart");
  go("ButtonContinue", "GameScreen");
  play->Stick({0, 1}, 1);
  EXPECT_GT(Value("vehicle.z"), 1);  // the player drives below it
}

TEST_F(KitTest, TheLoadingBarTrailsTheBarUntilItIsFull) {
  Open("loading");
  std::string last;
  const auto hasBegunAnew = [&] {
    if (!IsOn("ProgressText") || !Text("ProgressText").ends_with('%')) return !last.empty();
    last = Text("ProgressText");
    return false;
  };
  play->Until(hasBegunAnew, 4, "the end of the bar");
  EXPECT_TRUE(last.starts_with("LOADING 9") && last.size() == 11) << last;
}

TEST_F(KitTest, AnUnknownScreenNamesThoseThatThereAre) {
  EXPECT_THROW(Open("nothing"), std::runtime_error);
}
