#include "game/core/Feature.h"
#include "game/core/GameProperties.h"
#include "game/services/AdsManager.h"
#include "game/services/AnalyticsPlugins.h"
#include "game/services/NetworkStatus.h"
#include "game/services/PelloramAnalytics.h"
#include "platform/AnalyticsServices.h"
#include "platform/CrashReporter.h"
#include "platform/Haptic.h"

Feature ServicesFeature() {
  return {
      .project =
          [](Container& container) {
            BindCrashReporter(container);
            BindAnalyticsServices(container);
            BindAnalyticsPlugins(container);
            BindProductAnalyticsInitializer(container);
            BindSocialAnalyticsInitializer(container);
            BindAnalytics(container);
            BindPelloramAnalytics(container);
            BindNetworkStatus(container);
            BindPelloramAdsManager(container);
            BindHaptic(container);
          },
  };
}
