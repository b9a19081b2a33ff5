#include "game/market/ads/GameInterstitialPacing.h"

#include "game/basics/core/Player.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/basics/payment/IAP.h"
#include "game/basics/services/AdsManager.h"
#include "game/basics/services/AdsPlacement.h"
#include "game/basics/ui/ScreensOrchestrator.h"
#include "game/level/boosters/BoosterContinueScreen.h"
#include "game/level/decoration/DecorationStarter.h"
#include "game/level/island/IslandState.h"
#include "game/market/ads/AnnouncedInterstitial.h"
#include "game/market/ads/InterstitialPacing.h"

namespace {

constexpr double Patience = 3;  // seconds for an ad that is just being loaded

class GameInterstitialPacingImpl final : public Initializable {
 public:
  GameInterstitialPacingImpl(InterstitialPacing& pacing, RewardedInterstitialHandler& announcer, WaitingView& waiting,
                             PelloramAdsManager& ads, IAP& store, ScreensProxy& screens, IslandState& island,
                             BoosterContinueScreenController& boosterOffer, DecorationStarter& decoration,
                             Player& properties, All<ScreenImportantTop> topScreens)
      : pacing_(pacing),
        announcer_(announcer),
        waiting_(waiting),
        ads_(ads),
        store_(store),
        screens_(screens),
        island_(island),
        boosterOffer_(boosterOffer),
        decoration_(decoration),
        properties_(properties),
        topScreens_(topScreens) {}

  void Initialize() override {
    subscriptions_.On(pacing_.OnInterstitialsShouldToBeShown, [this] {
      if (!IsHardlyPaused() && !screens_.IsScreenShown() && !island_.OnIsland() && !decoration_.DecorationStarted())
        Start(regular_, AdsPlacement::InterstitialRegular, WindowBehaviour::Close);
    });
    subscriptions_.On(pacing_.OnInterstitialsToBeShown, [this] {
      if (!IsHardlyPaused()) Start(idle_, AdsPlacement::InterstitialIdle, WindowBehaviour::Ignore);
    });
    subscriptions_.On(pacing_.OnIdleInterstitialReset, [this] { Stop(idle_); });
    subscriptions_.On(island_.OnEnterIsland, [this] { Stop(regular_); });
    subscriptions_.On(decoration_.OnFirstPartFinished, [this] {
      if (properties_.LevelIndex() == 0) return;
      whileBuilding_ = announcer_.ShowInterstitial(AdsPlacement::InterstitialDecor, WindowBehaviour::Ignore,
                                                   [](InterstitialShowResult) {});
    });
    for (ScreenImportantTop* screen : topScreens_) {
      subscriptions_.On(screen->OnTopScreenStateChanged, [this] {
        if (const int asked = std::exchange(whileBuilding_, 0)) announcer_.Cancel(asked);
      });
    }
    subscriptions_.On(store_.OnInteractionStarted, [this] { isStoreBusy_ = true; });
    subscriptions_.On(store_.OnInteractionEnded, [this] { isStoreBusy_ = false; });
  }

 private:
  struct Show {
    bool isRunning = false;
    RoutineId routine;
    int announcement = 0;
  };

  bool IsHardlyPaused() const {
    return regular_.isRunning || idle_.isRunning || isStoreBusy_ || !ads_.InterstitialIsLoaded() ||
           ads_.IsInterstitialAdShowing() || screens_.IsScreenOnTopShown() || boosterOffer_.IsShown();
  }
  void Start(Show& show, std::string placement, WindowBehaviour behaviour) {
    show.isRunning = true;
    show.routine = waiting_.StartRoutine(Run(&show, std::move(placement), behaviour));
  }
  void Stop(Show& show) {
    announcer_.Cancel(show.announcement);
    if (std::exchange(show.isRunning, false)) waiting_.StopRoutine(show.routine);
  }
  Routine Run(Show* show, std::string placement, WindowBehaviour behaviour) {
    if (co_await UntilFor(Patience, [this] { return ads_.InterstitialIsLoaded(); }) == 0) {
      pacing_.UpdateCapCoefficient(2);
    } else {
      const auto ended = std::make_shared<bool>(false);
      show->announcement =
          announcer_.ShowInterstitial(placement, behaviour, [this, ended](InterstitialShowResult result) {
            pacing_.UpdateCapCoefficient(result.success || result.wasCanceled ? 1 : 2);
            *ended = true;
          });
      if (show->announcement != 0) co_await Until([&ended] { return *ended; });
    }
    show->isRunning = false;
  }

  InterstitialPacing& pacing_;
  RewardedInterstitialHandler& announcer_;
  WaitingView& waiting_;
  PelloramAdsManager& ads_;
  IAP& store_;
  ScreensProxy& screens_;
  IslandState& island_;
  BoosterContinueScreenController& boosterOffer_;
  DecorationStarter& decoration_;
  Player& properties_;
  All<ScreenImportantTop> topScreens_;
  Show regular_, idle_;
  int whileBuilding_ = 0;  // the number of an announcement; 0: none
  bool isStoreBusy_ = false;
  Subscriptions subscriptions_;
};

}  // namespace

void BindGameInterstitialPacing(Container& container) {
  container.Single<GameInterstitialPacingImpl>();
}
