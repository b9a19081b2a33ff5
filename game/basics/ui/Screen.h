#pragma once
#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Event.h"

/// When a screen comes that has to wait.
enum class Turn {
  AfterScreens,  // the player asked for it: as soon as no other is open
  Unasked,       // it comes by itself: when nothing else goes on, see ScreensOrchestrator::IsQuiet
};

/// A popup or panel that shares the display with others. It never shows itself: it asks with OnTryShow and is shown
/// when its turn has come.
class Screen {
 public:
  virtual ~Screen() = default;
  virtual bool IsShown() const = 0;
  /// Asked when its turn has come; false lets the next one come.
  virtual bool IsWanted() const { return true; }
  /// Of one that comes by itself: so it is known in saves while it waits.
  virtual std::string Name() const { return {}; }
  Event<Screen&> OnScreenShown;   // after it has become visible
  Event<Screen&> OnScreenHidden;  // after it has gone
  Event<Action, Turn> OnTryShow;  // with what really shows it
};

/// Holds back promotions while it is shown.
class ScreenImportantTop : public Screen {
 public:
  Event<> OnTopScreenStateChanged;
};

class DailyBonusReward;

/// The level is complete: what still waited to be shown is dropped.
class FinalScreenController : public ScreenImportantTop {
 public:
  /// Gives the rewards as the player chooses. Their owner keeps them until the screen has gone.
  virtual void Show(std::vector<DailyBonusReward*> rewards) = 0;
  /// The player has them. Whatever belongs to the same moment of a saved game is done now.
  Event<> OnRewardsGiven;
};

/// Opens again when the player comes back from a bonus level.
class ScreenToBonusLevel {
 public:
  virtual ~ScreenToBonusLevel() = default;
  virtual bool IsShownToBonusLevel() const = 0;
  virtual void TryShowScreenToBonus() = 0;
};

/// The least that a screen does. Show and Hide are called by overriding classes when their own steps are done.
class BaseScreenWithoutPreset : public Screen {
 public:
  bool IsShown() const override { return isShown_; }
  void ShowInTurn() { OnTryShow.Raise(Action::Of<&BaseScreenWithoutPreset::Show>(*this), Turn::AfterScreens); }
  void ShowUnasked() { OnTryShow.Raise(Action::Of<&BaseScreenWithoutPreset::Show>(*this), Turn::Unasked); }
  virtual void Show() {
    isShown_ = true;
    OnScreenShown.Raise(*this);
  }
  virtual void Hide() {
    isShown_ = false;
    OnScreenHidden.Raise(*this);
  }

 private:
  bool isShown_ = false;
};
