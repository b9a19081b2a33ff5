#include "game/market/ads/GameInterstitialPacing.h"

#include "game/basics/core/Openings.h"
#include "game/basics/core/Player.h"
#include "game/basics/services/AdsManager.h"
#include "game/basics/services/AdsPlacement.h"
#include "game/basics/ui/ScreensOrchestrator.h"
#include "game/level/decoration/DecorationStarter.h"
#include "game/level/island/IslandState.h"
#include "game/market/ads/AnnouncedInterstitial.h"
#include "game/market/ads/InterstitialPacing.h"

namespace {

class GameInterstitialPacingImpl final : public Initializable {
 public:
  GameInterstitialPacingImpl(InterstitialPacing& pacing, RewardedInterstitialHandler& announcer,
                             PelloramAdsManager& ads, ScreensProxy& screens, IslandState& island,
                             DecorationStarter& decoration, Player& player, OpeningSettings& openings,
                             All<ScreenImportantTop> topScreens)
      : pacing_(pacing),
        announcer_(announcer),
        ads_(ads),
        screens_(screens),
        island_(island),
        decoration_(decoration),
        player_(player),
        openings_(openings),
        topScreens_(topScreens) {}

  void Initialize() override {
    subscriptions_.On(pacing_.OnInterstitialsShouldToBeShown, [this] {
      if (!island_.OnIsland() && !decoration_.DecorationStarted())
        Announce(regular_, AdsPlacement::InterstitialRegular, WindowBehaviour::Close);
    });
    subscriptions_.On(pacing_.OnInterstitialsToBeShown,
                      [this] { Announce(idle_, AdsPlacement::InterstitialIdle, WindowBehaviour::Ignore); });
    subscriptions_.On(pacing_.OnIdleInterstitialReset, [this] { announcer_.Cancel(idle_); });
    subscriptions_.On(island_.OnEnterIsland, [this] { announcer_.Cancel(regular_); });
    subscriptions_.On(decoration_.OnFirstPartFinished, [this] {
      if (player_.LevelIndex() + 1 < openings_.buildingAd) return;
      whileBuilding_ = announcer_.ShowInterstitial(AdsPlacement::InterstitialDecor, WindowBehaviour::Ignore,
                                                   [](InterstitialShowResult) {});
    });
    for (ScreenImportantTop* screen : topScreens_) {
      subscriptions_.On(screen->OnTopScreenStateChanged, [this] { announcer_.Cancel(whileBuilding_); });
    }
  }

 private:
  void Announce(int& announcement, std::string placement, WindowBehaviour behaviour) {
    if (!ads_.InterstitialIsLoaded() || screens_.IsScreenOnTopShown()) return;
    const int begun =
        announcer_.ShowInterstitial(std::move(placement), behaviour, [this](InterstitialShowResult result) {
          pacing_.UpdateCapCoefficient(result.success || result.wasCanceled ? 1 : 2);
        });
    if (begun != 0) announcement = begun;  // else the last one may still run
  }

  InterstitialPacing& pacing_;
  RewardedInterstitialHandler& announcer_;
  PelloramAdsManager& ads_;
  ScreensProxy& screens_;
  IslandState& island_;
  DecorationStarter& decoration_;
  Player& player_;
  OpeningSettings& openings_;
  All<ScreenImportantTop> topScreens_;
  int regular_ = 0, idle_ = 0, whileBuilding_ = 0;  // the numbers of the last announcements
  Subscriptions subscriptions_;
};

}  // namespace

void BindGameInterstitialPacing(Container& container) {
  container.Single<GameInterstitialPacingImpl>();
}
