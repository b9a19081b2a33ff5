#include "game/market/shop/ShopScreen.h"

#include "game/basics/core/RoutineHosts.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/basics/sounds/AudioHandler.h"
#include "game/basics/ui/Popup.h"
#include "game/journey/bonusvisit/MainSceneState.h"
#include "game/market/shop/BonusLevelButton.h"

namespace {

class ShopScreenEventsControllerImpl final : public Popup<ShopScreenEventsController>,
                                             public ScreenToBonusLevel,
                                             public Initializable {
 public:
  ShopScreenEventsControllerImpl(ShopScreenReferenceHolder& parts, ShopButton& button, Content& content,
                                 MainSceneStateData& state, WaitingView& waiting, AudioHandler& audio,
                                 PelloramAnalytics& analytics)
      : Popup(parts),
        parts_(parts),
        button_(button),
        content_(content),
        state_(state),
        waiting_(waiting),
        audio_(audio),
        analytics_(analytics) {}

  void Initialize() override {
    subscriptions_.On(button_.button->OnClick, [this] { ShowInTurn(); });
  }
  void ShowInTurn() override { Popup::ShowInTurn(); }

  bool IsShownToBonusLevel() const override { return IsOpen(); }
  void TryShowScreenToBonus() override {
    comesBack_ = true;
    ShowInTurn();
  }

 private:
  void OnShow() override {
    list_ = &content_.Create(parts_.list, parts_.scrollRect->content->Object());
    for (BonusLevelButtonHelper* button : list_->GetAllInChildren<BonusLevelButtonHelper>(true)) {
      listSubscriptions_.On(button->OnLeaving, [this](Currency paid) {
        state_.ShopScreenSliderPos = parts_.scrollRect->NormalizedPosition();
        if (paid != Currency::Ad) Hide();
      });
    }
    audio_.Clicked();
    analytics_.Log(GameEvents::ShopOpened);
    waiting_.StartRoutine(Scroll(std::exchange(comesBack_, false) ? state_.ShopScreenSliderPos : 1));
  }
  void OnHide() override { analytics_.Log(GameEvents::ShopClosed); }
  void OnGone() override {
    listSubscriptions_.Clear();
    if (list_) list_->Destroy();
  }

  /// In the first frame the list gets its length, in the second its place.
  Routine Scroll(float position) {
    parts_.scrollRect->StopMovement();
    co_await NextFrame();
    co_await NextFrame();
    parts_.scrollRect->SetNormalizedPosition(position);
  }

  ShopScreenReferenceHolder& parts_;
  ShopButton& button_;
  Content& content_;
  MainSceneStateData& state_;
  WaitingView& waiting_;
  AudioHandler& audio_;
  PelloramAnalytics& analytics_;
  bool comesBack_ = false;  // from a bonus level
  Ref<SceneObject> list_;
  Subscriptions subscriptions_, listSubscriptions_;
};

}  // namespace

void BindShopScreenEventsController(Container& container) {
  container.Single<ShopScreenEventsControllerImpl>().As<ShopScreenEventsController, Screen, ScreenToBonusLevel>();
}
