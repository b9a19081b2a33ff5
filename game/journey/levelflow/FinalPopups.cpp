#include "game/journey/levelflow/FinalPopups.h"

#include "game/basics/core/Player.h"
#include "game/basics/core/SavedData.h"
#include "game/basics/payment/CounterWait.h"
#include "game/basics/services/AdsManager.h"
#include "game/basics/ui/Countdown.h"
#include "game/basics/ui/FlightManager.h"
#include "game/basics/ui/PopupFrame.h"

namespace {

constexpr float NewsSeconds = 3;
constexpr int CoinReward = 300;
constexpr int CoinIcons = 10;
constexpr int GemReward = 5;
constexpr int TripleGemReward = 3 * GemReward;
constexpr int TripleSeconds = 15;

class FinalPopupControllerImpl final : public FinalPopupController, public Initializable {
 public:
  FinalPopupControllerImpl(FinalPopupHolder& parts, Player& properties, WaitingView& waiting, Clock& clock,
                           PelloramAdsManager& ads, FlightManager& flights, CounterWait& wallet, SavedData& saved,
                           AudioHandler& audio)
      : parts_(parts),
        waiting_(waiting),
        ads_(ads),
        flights_(flights),
        wallet_(wallet),
        saved_(saved),
        audio_(audio),
        countdown_(waiting, clock) {
    parts_.levelNumber->SetNumber(properties.LevelIndex() + 1);
    parts_.coinsCount->SetText(fmt::format("+{}", CoinReward));
    parts_.gemsCount->SetText(fmt::format("+{}", GemReward));
    parts_.inGemsCount->SetText(fmt::format("+{}", GemReward));
    parts_.outGemsCount->SetText(fmt::format("+{}", TripleGemReward));
    parts_.timeSlider->SetRange(0, TripleSeconds);
  }

  void Initialize() override {
    subscriptions_.On(parts_.tripleGemsButton->OnGranted, [this] { EndOffer(TripleGemReward); });
    subscriptions_.On(parts_.noThanksButton->OnClick, [this] {
      audio_.Clicked();
      EndOffer(GemReward);
    });
  }
  bool IsShown() const override { return false; }

  void ShowNextLevelPopup() override { waiting_.StartRoutine(ShowNews(*parts_.nextLevelPopup)); }
  void GetCoinsPopup() override {
    waiting_.StartRoutine(ShowNews(*parts_.getCoinsPopup));
    wallet_.IncreaseMoney(CoinReward);
    saved_.SaveSoon();
    flights_.Fly(FlightObjectType::Coins, *parts_.getCoinsPopup, CoinIcons);
  }
  void GetGems() override {
    if (ads_.RewardedIsLoaded()) return OfferTripleGems();
    waiting_.StartRoutine(ShowNews(*parts_.getGemsPopup));
    PayGems(GemReward);
    flights_.Fly(FlightObjectType::Diamonds, *parts_.getGemsPopup, GemReward);
  }

 private:
  Routine ShowNews(SceneObject& popup) {
    PopupFrame::Show(popup);
    co_await Seconds(NewsSeconds);
    PopupFrame::Hide(popup);
  }

  void OfferTripleGems() {
    PopupFrame::Show(*parts_.tripleGemsPopup);
    countdown_.Start(
        TripleSeconds,
        [this](float left) { parts_.timeSlider->SetValue(std::floor(static_cast<float>(TripleSeconds) - left)); },
        [this] {
          PayGems(GemReward);
          PopupFrame::Hide(*parts_.tripleGemsPopup);
        });
  }
  void EndOffer(int gems) {
    if (!PopupFrame::IsShown(*parts_.tripleGemsPopup)) return;
    countdown_.Stop();
    PayGems(gems);
    flights_.Fly(FlightObjectType::Diamonds, *parts_.tripleGemsPopup, gems);
    PopupFrame::Hide(*parts_.tripleGemsPopup);
  }
  void PayGems(int count) {
    wallet_.IncreaseDiamonds(count);
    saved_.SaveSoon();
  }

  FinalPopupHolder& parts_;
  WaitingView& waiting_;
  PelloramAdsManager& ads_;
  FlightManager& flights_;
  CounterWait& wallet_;
  SavedData& saved_;
  AudioHandler& audio_;
  Countdown countdown_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindFinalPopupController(Container& container) {
  container.Single<FinalPopupControllerImpl>().As<FinalPopupController, Screen>();
}
