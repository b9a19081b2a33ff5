#include <gtest/gtest.h>

#include "game/basics/ui/ScreensOrchestrator.h"

namespace {

class Popup final : public BaseScreenWithoutPreset {
 public:
  explicit Popup(std::string name, std::string& log) : name_(std::move(name)), log_(log) {}
  void Show() override {
    log_ += "+" + name_;
    if (shows) BaseScreenWithoutPreset::Show();
  }
  void Hide() override {
    log_ += "-" + name_;
    BaseScreenWithoutPreset::Hide();
  }
  bool shows = true;

 private:
  std::string name_;
  std::string& log_;
};

class LevelComplete final : public FinalScreenController {
 public:
  void Show(std::vector<DailyBonusReward*>) override {}
  bool IsShown() const override { return shown; }
  bool shown = false;
};

class Screens : public testing::Test {
 protected:
  Screens() {
    for (Popup* popup : {&a, &b, &c}) container.Instance(*popup).As<Screen>();
    container.Instance(level).As<Screen, ScreenImportantTop, FinalScreenController>();
    BindScreensOrchestrator(container);
    BindScreensProxy(container);
    container.Start();
    ScreensProxy& proxy = container.Get<ScreensProxy>();
    subscriptions.On(proxy.OnScreenShowEvent, [this] { log += "("; });
    subscriptions.On(proxy.OnAllScreenHidden, [this] { log += ")"; });
  }
  std::string log;
  Popup a{"a", log}, b{"b", log}, c{"c", log};
  LevelComplete level;
  Container container{"screens"};
  Subscriptions subscriptions;
};

TEST_F(Screens, WaitForEachOther) {
  a.TryShow();
  b.TryShow();
  b.TryShow();
  c.TryShow();
  a.Hide();
  b.Hide();
  c.Hide();
  EXPECT_EQ(log, "+a(-a+b-b+c-c)");
}

TEST_F(Screens, OneThatDeclinesLeavesTheRestWaiting) {
  a.TryShow();
  b.shows = false;
  b.TryShow();
  c.TryShow();
  a.Hide();
  EXPECT_EQ(log, "+a(-a+b)");
  a.TryShow();
  a.Hide();
  EXPECT_EQ(log, "+a(-a+b)+a(-a+c");
}

TEST_F(Screens, OneThatIsGoneOrCutOffByTheLevelsEndNeverComes) {
  a.TryShow();
  b.TryShow();
  container.Get<ScreensOrchestrator>().RemoveScreens({&b});
  a.Hide();
  EXPECT_EQ(log, "+a(-a)");
  a.TryShow();
  c.TryShow();
  level.OnScreenShown.Raise(level);
  a.Hide();
  EXPECT_EQ(log, "+a(-a)+a(-a)");
}

}  // namespace
