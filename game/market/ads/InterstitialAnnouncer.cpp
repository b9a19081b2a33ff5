#include "game/market/ads/InterstitialAnnouncer.h"

#include "engine/content/Content.h"
#include "game/basics/localization/Texts.h"
#include "game/basics/sounds/AudioHandler.h"
#include "game/basics/ui/FlightManager.h"
#include "game/basics/ui/PopupFrame.h"

namespace {

constexpr int Coins = 30;  // that fly

class InterstitialAnnouncerImpl final : public InterstitialAnnouncer {
 public:
  InterstitialAnnouncerImpl(InterstitialAnnouncerReferenceHolder& parts, FlightManager& flights, AudioHandler& audio,
                            ILocalizedGame& texts, Content& content)
      : parts_(parts),
        flights_(flights),
        audio_(audio),
        texts_(texts),
        soon_(content.FindColour("coin")),
        done_(content.FindColour("primary")) {}

  void Show(float reward) override {
    parts_.rewardText->SetText(fmt::format("{} +{:.0f}", texts_.Reward(), std::nearbyint(reward)));
    audio_.Fly(0.3f);
    SetThanks(false);
    PopupFrame::Show(parts_.Object());
  }
  void ShowTime(float secondsLeft, float progress) override {
    parts_.timerText->SetText(WithValues(texts_.InterstitialAdTimer(), fmt::format("{:.0f}", std::ceil(secondsLeft))));
    parts_.progress->SetValue(progress);
  }
  void ShowThanks() override { SetThanks(true); }
  void ThrowCoins() override {
    audio_.GemFlying();
    flights_.Fly(FlightObjectType::Coins, *parts_.coin, Coins);
  }
  void Hide() override { PopupFrame::Hide(parts_.Object()); }

 private:
  void SetThanks(bool thanks) {
    parts_.timerText->Object().SetActive(!thanks);
    parts_.thanks->SetActive(thanks);
    parts_.progressFill->SetColour(thanks ? done_ : soon_);
    parts_.progress->SetValue(thanks ? 1 : 0);
  }

  InterstitialAnnouncerReferenceHolder& parts_;
  FlightManager& flights_;
  AudioHandler& audio_;
  ILocalizedGame& texts_;
  Colour soon_, done_;
};

}  // namespace

void BindInterstitialAnnouncer(Container& container) {
  container.Single<InterstitialAnnouncerImpl>().As<InterstitialAnnouncer>();
}
