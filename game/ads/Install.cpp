#include "game/ads/AdCard.h"
#include "game/ads/AdLoader.h"
#include "game/ads/AdReports.h"
#include "game/ads/AnnouncedInterstitial.h"
#include "game/ads/GameInterstitialPacing.h"
#include "game/ads/InterstitialPacing.h"
#include "game/ads/LocalAds.h"
#include "game/core/Feature.h"
#include "game/ui/Popup.h"

Feature AdsFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<AdCard>();
            types.Add<InterstitialAnnouncerReferenceHolder>();
          },
      .project =
          [](Container& container) {
            BindLocalAds(container);
            BindInterstitialPacing(container);
            BindAdLoader(container);
            BindAdReports(container);
          },
      .game =
          [](Container& container, Scene& scene) {
            BindPopupParts<InterstitialAnnouncerReferenceHolder>(container, scene, {"screens/interstitialAnnouncer"});
            BindRewardedInterstitialHandler(container);
            BindGameInterstitialPacing(container);
          },
  };
}
