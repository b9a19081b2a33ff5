#include "game/fuel/RefuelingOffer.h"

#include "game/boosters/BoostersController.h"
#include "game/core/GameProperties.h"
#include "game/core/RoutineHosts.h"
#include "game/core/TextExtensions.h"
#include "game/fuel/FuelTank.h"
#include "game/income/LevelEconomy.h"
#include "game/localization/Texts.h"
#include "game/services/AdsManager.h"
#include "game/services/PelloramAnalytics.h"
#include "game/sounds/AudioHandler.h"
#include "game/ui/FlightManager.h"
#include "game/ui/PopupMotion.h"

namespace {

constexpr int ButtonSeconds = 10;
constexpr int StepsInASecond = 10;  // of the ring
constexpr int InfiniteFuelSeconds = 180;
constexpr float ShareOfIncome = 0.05f;  // of the level's income, in coins
constexpr int Gems = 1;

class RefuelingButtonViewImpl final : public RefuelingButtonView, public Initializable {
 public:
  RefuelingButtonViewImpl(RefuelingButtonReferenceHolder& button, WaitingView& waiting, ILocalizedGame& texts,
                          AudioHandler& audio)
      : button_(button), waiting_(waiting), texts_(texts), audio_(audio) {}

  void Initialize() override {
    subscriptions_.On(button_.refuelingButton->OnClick, [this] {
      audio_.Clicked();
      waiting_.StopRoutine(countdown_);
      Hide();
      OnButtonClicked.Raise();
    });
  }
  bool IsShown() const override { return isShown_; }
  void Show() override { OnTryShow.Raise(*this, Action::Of<&RefuelingButtonViewImpl::Appear>(*this)); }

 private:
  void Appear() {
    isShown_ = true;
    button_.Object().SetActive(true);
    waiting_.StopRoutine(countdown_);
    countdown_ = waiting_.StartRoutine(CountDown());
  }
  Routine CountDown() {
    for (int step = 0; step < ButtonSeconds * StepsInASecond; ++step) {
      const int second = step / StepsInASecond;
      button_.timerProgressText->SetText(WithValues(texts_.AseriksSecShort(), std::to_string(ButtonSeconds - second)));
      button_.timerProgressImage->SetAmount(1 - static_cast<float>(step) / (ButtonSeconds * StepsInASecond));
      co_await Seconds(1. / StepsInASecond);
    }
    Hide();
  }
  void Hide() {
    button_.Object().SetActive(false);
    isShown_ = false;
    OnHidden.Raise(*this);
  }

  RefuelingButtonReferenceHolder& button_;
  WaitingView& waiting_;
  ILocalizedGame& texts_;
  AudioHandler& audio_;
  bool isShown_ = false;
  RoutineId countdown_;
  Subscriptions subscriptions_;
};

class RefuelingButtonControllerImpl final : public RefuelingButtonController, public Initializable {
 public:
  RefuelingButtonControllerImpl(RefuelingButtonView& view, FuelTankCapacityController& fuel,
                                PelloramAnalytics& analytics)
      : view_(view), fuel_(fuel), analytics_(analytics) {}

  void Initialize() override {
    subscriptions_.On(fuel_.OnFuelChanged, [this](bool exists) {
      if (!exists) view_.Show();
    });
    subscriptions_.On(view_.OnButtonClicked, [this] {
      OnButtonClick.Raise();
      analytics_.LogEvent("Refuel Button Clicked");
    });
  }

 private:
  RefuelingButtonView& view_;
  FuelTankCapacityController& fuel_;
  PelloramAnalytics& analytics_;
  Subscriptions subscriptions_;
};

class InfinityFuelPopupControllerImpl final : public InfinityFuelPopupController, public Initializable {
 public:
  InfinityFuelPopupControllerImpl(InfinityFuelPopupReferenceHolder& popup, RefuelingButtonController& button,
                                  BoostersController& boosters, CounterWait& wallet, PelloramAdsManager& ads,
                                  LevelIncomeCalculator& income, FlightManager& flights,
                                  CountersParentingController& counters, WaitingView& waiting, AudioHandler& audio,
                                  ILocalizedGame& texts, PelloramAnalytics& analytics)
      : popup_(popup),
        button_(button),
        boosters_(boosters),
        wallet_(wallet),
        ads_(ads),
        income_(income),
        flights_(flights),
        counters_(counters),
        waiting_(waiting),
        audio_(audio),
        texts_(texts),
        analytics_(analytics) {}

  void Initialize() override {
    subscriptions_.On(button_.OnButtonClick, [this] { Show(); });
    subscriptions_.On(popup_.closeButton->OnClick, [this] { Hide(); });
    subscriptions_.On(popup_.getForRewardButton->OnTicketPaid, [this] { ApplyOffer(); });
    subscriptions_.On(popup_.getForRewardButton->OnAdWanted, [this] {
      audio_.Clicked();
      ads_.ShowRewardedForInfinityFuelTimeBoosterPopup([this] { ApplyOffer(); });
    });
    money_ = static_cast<float>(IntExtensions::GetRoundedUpValue(income_.GetLevelIncome() * ShareOfIncome));
    popup_.descriptionText->SetText(
        WithValues(texts_.GetInfFuelForAstrMinsQ(), std::to_string(InfiniteFuelSeconds / 60)));
    popup_.moneyRewardText->SetText(TextExtensions::KmbMaker(money_));
    popup_.gemsRewardText->SetText(std::to_string(Gems));
  }
  bool IsShown() const override { return state_ != State::Hidden; }

  void Show() override {
    if (IsShown()) return;
    state_ = State::Open;
    PopupMotion::Show(popup_.Object());
    counters_.SetParentCoinCounter(*popup_.countersParent);
    counters_.SetParentDiamondCounter(*popup_.countersParent);
    counters_.SetParentTicketCounter(*popup_.countersParent);
    OnScreenShown.Raise(*this);
  }

 private:
  enum class State { Hidden, Open, Closing };

  /// Once for each showing.
  void ApplyOffer() {
    if (state_ != State::Open) return;
    boosters_.AddTimeBooster(BoosterType::InfiniteFuel, "reward", InfiniteFuelSeconds);
    wallet_.IncreaseMoney(money_);
    wallet_.IncreaseDiamonds(Gems);
    flights_.CoinFlyFrom(popup_.moneyRewardText->Object(), FlightObjectCountType::Medium);
    flights_.DiamondFlyFrom(popup_.gemsRewardText->Object(), FlightObjectCountType::Small);
    Hide();
    analytics_.LogEvent("Got Infinite Fuel Offer");
  }
  void Hide() {
    if (state_ != State::Open) return;
    state_ = State::Closing;
    audio_.Clicked();
    counters_.SetDefaultParentCoinCounter(*popup_.countersParent);
    counters_.SetDefaultParentDiamondCounter(*popup_.countersParent);
    counters_.SetDefaultParentTicketCounter(*popup_.countersParent);
    waiting_.StartRoutine(Leave());
  }
  Routine Leave() {
    PopupMotion::Hide(popup_.Object());
    co_await Seconds(static_cast<double>(PopupMotion::HideSeconds));
    state_ = State::Hidden;
    OnScreenHidden.Raise(*this);
  }

  InfinityFuelPopupReferenceHolder& popup_;
  RefuelingButtonController& button_;
  BoostersController& boosters_;
  CounterWait& wallet_;
  PelloramAdsManager& ads_;
  LevelIncomeCalculator& income_;
  FlightManager& flights_;
  CountersParentingController& counters_;
  WaitingView& waiting_;
  AudioHandler& audio_;
  ILocalizedGame& texts_;
  PelloramAnalytics& analytics_;
  State state_ = State::Hidden;
  float money_ = 0;
  Subscriptions subscriptions_;
};

}  // namespace

void BindRefuelingButtonView(Container& container) {
  container.Single<RefuelingButtonViewImpl>().As<RefuelingButtonView, GameScreenTimeButton>();
}
void BindRefuelingButtonController(Container& container) {
  container.Single<RefuelingButtonControllerImpl>().As<RefuelingButtonController>();
}
void BindInfinityFuelPopupController(Container& container) {
  container.Single<InfinityFuelPopupControllerImpl>().As<InfinityFuelPopupController, Screen>();
}
