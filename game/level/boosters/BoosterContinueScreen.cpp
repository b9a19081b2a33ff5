#include "game/level/boosters/BoosterContinueScreen.h"

#include "game/basics/core/RoutineHosts.h"
#include "game/basics/localization/Texts.h"
#include "game/basics/payment/Payment.h"
#include "game/basics/services/AdsPlacement.h"
#include "game/basics/services/RemoteConfig.h"
#include "game/basics/ui/Countdown.h"
#include "game/basics/ui/PopupFrame.h"
#include "game/basics/ui/ScreensOrchestrator.h"
#include "game/level/boosters/BoostersInfo.h"

namespace {

constexpr float OfferSeconds = 5;

class BoosterContinueScreenControllerImpl final : public BoosterContinueScreenController, public Initializable {
 public:
  BoosterContinueScreenControllerImpl(BoosterContinueScreenReferenceHolder& references, BoostersInfo& info,
                                      WaitingView& waiting, Clock& clock, RemoteConfig& config, Payment& payment,
                                      Lazy<ScreensOrchestrator> screens)
      : references_(references),
        info_(info),
        waiting_(waiting),
        config_(config),
        payment_(payment),
        screens_(screens),
        bar_(waiting, clock) {}

  void Initialize() override {
    subscriptions_.On(references_.Object().Get<PopupFrame>()->OnCloseClicked, [this] { Close(); });
    Label& text = *references_.continueTimeText;
    text.SetText(WithValues(text.Text(), std::to_string(config_.BoosterContinueSecondsAmount() / 60)));
    subscriptions_.On(references_.takeButton->OnGranted, [this] { Take(); });
  }
  bool IsShown() const override { return booster_ != nullptr; }

  void Show(Booster& booster) override {
    booster_ = &booster;
    references_.takeButton->SetPlacement(AdsPlacement::InLevelBooster(booster.CurrentType(), true));
    references_.iconImage->SetSprite(info_.GetIconByType(booster.CurrentType(), false));
    bar_.Start(
        OfferSeconds,
        [this](float left) {
          references_.progressImage->SetAnchors({{0, 0}, {1 - left / OfferSeconds, 1}});
        },
        [this] { Close(); }, [this] { return payment_.IsBusy(); });
    OnStateChanged.Raise();
    PopupFrame::Show(references_.Object());
    yielding_ = waiting_.StartRoutine(Yield());
  }

 private:
  Booster& Hide() {
    Booster& booster = *std::exchange(booster_, nullptr);
    bar_.Stop();
    waiting_.StopRoutine(yielding_);
    PopupFrame::Hide(references_.Object());
    OnStateChanged.Raise();
    OnScreenHidden.Raise(*this);
    return booster;
  }
  /// To whatever else the player wants.
  Routine Yield() {
    co_await Until([this] { return screens_->IsWaitedFor() && !payment_.IsBusy(); });
    Close();
  }
  void Take() {
    if (booster_) OnContinueClicked.Raise(Hide(), "reward");
  }
  void Close() {
    if (booster_) OnCloseClicked.Raise(Hide());
  }

  BoosterContinueScreenReferenceHolder& references_;
  BoostersInfo& info_;
  WaitingView& waiting_;
  RemoteConfig& config_;
  Payment& payment_;
  Lazy<ScreensOrchestrator> screens_;
  Booster* booster_ = nullptr;  // that is offered now
  Countdown bar_;
  RoutineId yielding_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindBoosterContinueScreenController(Container& container) {
  container.Single<BoosterContinueScreenControllerImpl>().As<BoosterContinueScreenController, Screen>();
}
