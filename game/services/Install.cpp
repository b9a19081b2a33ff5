#include "game/core/Feature.h"
#include "game/core/GameProperties.h"
#include "game/services/AdsManager.h"
#include "game/services/PelloramAnalytics.h"
#include "platform/Analytics.h"
#include "platform/CrashReporter.h"
#include "platform/Haptic.h"

Feature ServicesFeature() {
  return {
      .project =
          [](Container& container) {
            container.Single<PelloramAnalytics>();
            BindCrashReporter(container);
            BindAnalytics(container);
            BindHaptic(container);
          },
      .game = [](Container& container, Scene&) { BindPelloramAdsManager(container); },
  };
}
