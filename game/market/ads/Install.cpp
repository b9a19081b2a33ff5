#include "game/basics/core/Feature.h"
#include "game/basics/ui/Popup.h"
#include "game/market/ads/AdCard.h"
#include "game/market/ads/AdLoader.h"
#include "game/market/ads/AdProperties.h"
#include "game/market/ads/AdReports.h"
#include "game/market/ads/AnnouncedInterstitial.h"
#include "game/market/ads/GameInterstitialPacing.h"
#include "game/market/ads/InterstitialAnnouncer.h"
#include "game/market/ads/InterstitialPacing.h"
#include "game/market/ads/LocalAds.h"

Feature AdsFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<AdCard>();
            types.Add<InterstitialAnnouncerReferenceHolder>();
          },
      .project =
          [](Container& container) {
            container.Single<AdProperties>().As<FigureSource>();
            BindLocalAds(container);
            BindInterstitialPacing(container);
            BindAdLoader(container);
            BindAdReports(container);
          },
      .game =
          [](Container& container, Scene& scene) {
            BindPopupParts<InterstitialAnnouncerReferenceHolder>(container, scene, {"screens/interstitialAnnouncer"});
            BindInterstitialAnnouncer(container);
            BindRewardedInterstitialHandler(container);
            BindGameInterstitialPacing(container);
          },
  };
}
