#pragma once
#include "engine/content/Content.h"
#include "engine/ui/Canvas.h"
#include "game/basics/core/SceneObjectExtensions.h"
#include "game/basics/ui/FlightManager.h"
#include "game/basics/ui/PopupFrame.h"
#include "game/basics/ui/Screen.h"

/// Makes a popup from its template, below the scene's main canvas, and offers its parts as a service.
///
///   BindPopupParts<GiftPopupReferenceHolder>(container, scene, {"screens/gift"});      // in the folder's Install.cpp
template <class Parts>
void BindPopupParts(Container& container, Scene& scene, const TemplateName& name) {
  Canvas* canvas = scene.FindFirst<Canvas>(true);
  if (!canvas) MissingInScene(scene.Name(), "Canvas");
  SceneObject& popup = container.Get<Content>().Create(name, canvas->Object());
  container.Instance<Parts>(SceneObjectExtensions::RequireComponent<Parts>(&popup));
}

/// The base of popups and full-screen rooms. The content file has a PopupFrame beside the component that holds the
/// parts; the frame brings motion, close button and borrowed counters.
///
///   class GiftPopup : public Screen {};                              // in the header: what others may call
///   class GiftPopupImpl final : public Popup<GiftPopup> {            // in the .cpp
///    public:
///     explicit GiftPopupImpl(GiftPopupReferenceHolder& parts) : Popup(parts), parts_(parts) {}
///    private:
///     void OnShow() override { parts_.amount->SetText("3"); }        // fill it before it comes
///   };
///
/// Contract is the interface that it offers: Screen, ScreenImportantTop or one of their own. What a button of the popup
/// does should ask IsOpen() first: it may be pressed once more while the popup goes.
template <class Contract = Screen>
class Popup : public Contract {
 public:
  /// True until it has gone.
  bool IsShown() const override { return state_ != State::Hidden && !IsBesidePlay(); }
  /// As in content.
  std::string Name() const override { return frame_.Object().Name(); }

  /// After the other screens: the player asked for it.
  void ShowInTurn() { Ask(Turn::AfterScreens); }
  /// When nothing else goes on: it comes by itself. Override IsWanted when it may have become pointless until then.
  void ShowUnasked() { Ask(Turn::Unasked); }
  /// Now, whatever else is open. One that is just going comes back.
  virtual void Show() {
    if (IsOpen()) return;
    if (state_ == State::Paid) Hide();
    if (IsShown()) OnGone();
    state_ = State::Open;
    OnShow();
    PopupFrame::Show(frame_.Object());
    TopChanged();
    if (!IsBesidePlay()) this->OnScreenShown.Raise(*this);
  }
  virtual void Hide() {
    if (!IsOpen() && state_ != State::Paid) return;
    state_ = State::Closing;
    OnHide();
    PopupFrame::Hide(frame_.Object());
  }
  /// What it offered is paid for: its buttons are dead, and it goes once the prizes have flown to their counters.
  void HideLater(float seconds = FlightManager::Duration) {
    if (!IsOpen()) return;
    state_ = State::Paid;
    frame_.Settle(seconds, [this] { Hide(); });
  }

 protected:
  /// `parts` stands on the popup's object, beside its frame.
  explicit Popup(const Component& parts)
      : frame_(SceneObjectExtensions::RequireComponent<PopupFrame>(&parts.Object())) {
    popupSubscriptions_.On(frame_.OnCloseClicked, [this] { OnClose(); });
    popupSubscriptions_.On(frame_.OnGone, [this] {
      state_ = State::Hidden;
      OnGone();
      TopChanged();
      if (!IsBesidePlay()) this->OnScreenHidden.Raise(*this);
    });
  }
  /// It is there, and on its way neither in nor out of the player's hands.
  bool IsOpen() const { return state_ == State::Open; }

  virtual void OnShow() {}            // just before it comes
  virtual void OnHide() {}            // as it begins to go
  virtual void OnGone() {}            // it is seen no more, or comes back while it goes
  virtual void OnClose() { Hide(); }  // the close button was pressed
  /// The player drives on beside it: it is no screen for whoever locks, waits or makes room.
  virtual bool IsBesidePlay() const { return false; }

 private:
  enum class State { Hidden, Open, Paid, Closing };

  void Ask(Turn turn) {
    if (!IsOpen()) this->OnTryShow.Raise(Action::Of<&Popup::Show>(*this), turn);
  }
  void TopChanged() {
    if constexpr (std::is_base_of_v<ScreenImportantTop, Contract>) this->OnTopScreenStateChanged.Raise();
  }

  PopupFrame& frame_;
  State state_ = State::Hidden;
  Subscriptions popupSubscriptions_;
};
