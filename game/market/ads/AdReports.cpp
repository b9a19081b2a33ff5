#include "game/market/ads/AdReports.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "game/basics/core/KeyValueStore.h"
#include "game/basics/services/AdsManager.h"
#include "game/basics/services/Bootstrap.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/basics/services/PurchaseStatistics.h"
#include "game/basics/services/RemoteConfig.h"
#include "game/market/ads/AdProperties.h"
#include "platform/AnalyticsServices.h"
#include "platform/Attribution.h"

namespace {

class AdImpressions final : public Initializable {
 public:
  AdImpressions(AdMediation& mediation, AdProperties& properties, PelloramAnalytics& analytics,
                IAPPurchaseStatistics& purchases, RemoteConfig& config, ServicesStatus& status,
                AppAnalyticsService& appAnalytics, Attribution& attribution)
      : mediation_(mediation),
        properties_(properties),
        analytics_(analytics),
        purchases_(purchases),
        config_(config),
        status_(status),
        appAnalytics_(appAnalytics),
        attribution_(attribution) {}

  void Initialize() override {
    subscriptions_.On(mediation_.OnRevenuePaid, [this](const AdImpressionData& ad) {
      properties_.AdRevenueAmount.Set(properties_.AdRevenueAmount() + ad.revenue);
      if (ad.kind != AdKind::Banner) {
        analytics_.Log(GameEvents::AdImpression, ad.adUnitId, ad.format, ad.country, ad.placement, ad.networkPlacement,
                       ad.revenue, ad.revenuePrecision, ad.creativeId, ad.networkName, purchases_.IAPPurchasesRaw(),
                       config_.TestVariantId());
      }
      TellAppAnalytics(ad);
      attribution_.LogAdRevenue(ad);
      if (ad.kind == AdKind::Interstitial)
        properties_.InterstitialImpressionCount.Set(properties_.InterstitialImpressionCount() + 1);
    });
  }

 private:
  /// Has an event of its own for them, in its own form.
  void TellAppAnalytics(const AdImpressionData& ad) {
    if (!status_.ServicesInitialized())
      return LogWarning("An ad impression comes before the app services have started");
    appAnalytics_.LogEvent("ad_impression", {{"ad_platform", std::string("local")},
                                             {"ad_source", ad.networkName},
                                             {"ad_unit_name", ad.adUnitId},
                                             {"ad_format", ad.format},
                                             {"value", ad.revenue},
                                             {"currency", std::string("USD")},
                                             {"ad_placement", ad.placement},
                                             {"ad_network_placement", ad.networkPlacement}});
  }

  AdMediation& mediation_;
  AdProperties& properties_;
  PelloramAnalytics& analytics_;
  IAPPurchaseStatistics& purchases_;
  RemoteConfig& config_;
  ServicesStatus& status_;
  AppAnalyticsService& appAnalytics_;
  Attribution& attribution_;
  Subscriptions subscriptions_;
};

/// The steps of showing an ad, when the game's makers want to hear of them.
class AdEvents final : public Initializable {
 public:
  AdEvents(AdMediation& mediation, PelloramAdsManager& ads, PelloramAnalytics& analytics, Analytics& everyone,
           KeyValueStore& store, RemoteConfig& config)
      : mediation_(mediation), ads_(ads), analytics_(analytics), everyone_(everyone), store_(store), config_(config) {}

  void Initialize() override {
    subscriptions_.On(ads_.OnToBeDisplayed, [this](AdKind kind) {
      if (!config_.AdEventsEnabled()) return;
      kind == AdKind::Interstitial
          ? Count(GameEvents::InterstitialAdToBeDisplayed, "ads_inter_ad_to_be_displayed_pref_key")
          : Count(GameEvents::RewardedAdToBeDisplayed, "ads_rewarded_ad_to_be_displayed_pref_key");
    });
    subscriptions_.On(mediation_.OnDisplayed, [this](AdKind kind) {
      if (!config_.AdEventsEnabled()) return;
      if (kind == AdKind::Interstitial) analytics_.Log(GameEvents::InterstitialAdDisplayed);
      if (kind == AdKind::Rewarded) analytics_.Log(GameEvents::RewardedAdDisplayed);
    });
    subscriptions_.On(mediation_.OnDisplayFailed, [this](AdKind kind, const AdFailure& failure) {
      if (!config_.AdEventsEnabled()) return;
      const AnalyticsParameters parameters{{"Code", failure.code},
                                           {"Message", failure.message},
                                           {"Ad Load Failure Info", failure.loadFailure},
                                           {"Mediated Network Error Code", failure.networkCode},
                                           {"Mediated Network Error Message", failure.networkMessage}};
      if (kind == AdKind::Interstitial) analytics_.Log(GameEvents::InterstitialAdDisplayFailed, parameters);
      if (kind == AdKind::Rewarded) analytics_.Log(GameEvents::RewardedAdDisplayFailed, parameters);
    });
  }

 private:
  /// Some of the first ones have events of their own.
  void Count(const GameEvent<0>& event, std::string_view key) {
    analytics_.Log(event);
    const int count = store_.GetInt(key) + 1;
    store_.SetInt(key, count);
    constexpr int milestones[] = {1, 2, 3, 4, 5, 10, 15, 20, 25, 30};
    if (std::find(std::begin(milestones), std::end(milestones), count) != std::end(milestones))
      everyone_.LogEvent(fmt::format("{} {}", event.name, count));
  }

  AdMediation& mediation_;
  PelloramAdsManager& ads_;
  PelloramAnalytics& analytics_;
  Analytics& everyone_;
  KeyValueStore& store_;
  RemoteConfig& config_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindAdReports(Container& container) {
  container.Single<AdImpressions>();
  container.Single<AdEvents>();
}
