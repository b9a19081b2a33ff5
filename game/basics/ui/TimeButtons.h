#pragma once
#include "engine/base/Action.h"
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"
#include "game/basics/core/TextExtensions.h"
#include "game/basics/localization/Texts.h"
#include "game/basics/sounds/AudioHandler.h"
#include "game/basics/ui/Countdown.h"

/// A button that stands on the display for some seconds. There is room for one at a time: Show asks for it.
class GameScreenTimeButton {
 public:
  virtual ~GameScreenTimeButton() = default;
  Event<GameScreenTimeButton&, Action> OnTryShow;  // with what really shows it
  Event<GameScreenTimeButton&> OnHidden;
  virtual bool IsShown() const = 0;
  virtual void Show() = 0;
};

/// What one looks like: a ring that empties round it, and its seconds.
class TimeButtonReferenceHolder : public Component {
 public:
  Ref<Gauge> timerProgressImage;
  Ref<Label> timerProgressText;
  Ref<Button> button;
  FIELDS(timerProgressImage, timerProgressText, button)
};

/// Stands for ten seconds. Contract is the interface that it offers, a GameScreenTimeButton with the event
/// OnButtonClicked.
template <class Contract>
class TimeButton : public Contract {
 public:
  bool IsShown() const override { return isShown_; }
  void Show() override { this->OnTryShow.Raise(*this, Action::Of<&TimeButton::Appear>(*this)); }
  virtual void Hide() {
    if (!std::exchange(isShown_, false)) return;
    countdown_.Stop();
    parts_.Object().SetActive(false);
    this->OnHidden.Raise(*this);
  }

 protected:
  static constexpr float ButtonSeconds = 10;

  TimeButton(const TimeButtonReferenceHolder& parts, WaitingView& waiting, Clock& clock, ILocalizedGame& texts,
             AudioHandler& audio)
      : parts_(parts), texts_(texts), countdown_(waiting, clock) {
    buttonSubscriptions_.On(parts_.button->OnClick, [this, &audio] {
      audio.Clicked();
      Hide();
      this->OnButtonClicked.Raise();
    });
  }
  /// In each frame, with the seconds that are left.
  virtual void OnCount(float left) {
    const int whole = static_cast<int>(std::ceil(left));
    if (std::exchange(shownSeconds_, whole) != whole) {
      parts_.timerProgressText->SetText(WithValues(texts_.AseriksSecShort(), std::to_string(whole)));
    }
    parts_.timerProgressImage->SetAmount(left / ButtonSeconds);
  }
  virtual bool StandsStill() const { return false; }

 private:
  void Appear() {
    if (std::exchange(isShown_, true)) return;
    parts_.Object().SetActive(true);
    countdown_.Start(
        ButtonSeconds, [this](float left) { OnCount(left); }, [this] { Hide(); }, [this] { return StandsStill(); });
  }

  const TimeButtonReferenceHolder& parts_;
  ILocalizedGame& texts_;
  Countdown countdown_;
  bool isShown_ = false;
  int shownSeconds_ = -1;
  Subscriptions buttonSubscriptions_;
};

/// Lets one of them show at a time; the others wait for their turn.
class GameScreenTimeButtonController {
 public:
  virtual ~GameScreenTimeButtonController() = default;
};
void BindGameScreenTimeButtonController(Container& container);
