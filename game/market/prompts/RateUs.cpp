#include "game/market/prompts/RateUs.h"

#include "engine/scene/Device.h"
#include "game/basics/core/BuildKind.h"
#include "game/basics/core/GameProperties.h"
#include "game/basics/core/OneTimeInitialize.h"
#include "game/basics/core/Settings.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/basics/services/RemoteConfig.h"
#include "game/level/selling/SellHandler.h"
#include "platform/ReviewPrompt.h"

namespace {

class RateUsShowImpl final : public Initializable {
 public:
  RateUsShowImpl(SellHandler& selling, OneTimeInitialize& marks, GameProperties& properties, RemoteConfig& config,
                 CloudBuildManifest& manifest, ReviewPrompt& prompt, Device& device, ApplicationSettings& application,
                 PelloramAnalytics& analytics)
      : selling_(selling),
        marks_(marks),
        properties_(properties),
        config_(config),
        manifest_(manifest),
        prompt_(prompt),
        device_(device),
        application_(application),
        analytics_(analytics) {}

  void Initialize() override {
    if (marks_.CheckInitialized(OneTimeStep::RateUs)) return;
    if (manifest_.IsDistributionBuild()) canAsk_ = prompt_.Prepare();
    subscriptions_.On(selling_.OnUnloadEnded, [this] {
      subscriptions_.Clear();
      properties_.SetRateUsShown(true);
      marks_.SetInitialized(OneTimeStep::RateUs);
      if (config_.ShowRateUs()) Ask();
    });
  }

 private:
  void Ask() {
    constexpr double most = 2e9;  // what outside fits a score
    analytics_.Log(GameEvents::RateUsShown, properties_.LevelIndex() + 1,
                   static_cast<int>(std::min(properties_.MoneyAmount(), most)));
    if (!manifest_.IsDistributionBuild()) {
      if (!application_.storePage.empty()) device_.OpenAddress(application_.storePage);
    } else if (canAsk_.IsThere() && !canAsk_.HasFailed() && canAsk_.Value()) {
      prompt_.Launch();
    }
  }

  SellHandler& selling_;
  OneTimeInitialize& marks_;
  GameProperties& properties_;
  RemoteConfig& config_;
  CloudBuildManifest& manifest_;
  ReviewPrompt& prompt_;
  Device& device_;
  ApplicationSettings& application_;
  PelloramAnalytics& analytics_;
  Answer<bool> canAsk_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindRateUsShow(Container& container) {
  container.Single<RateUsShowImpl>();
}
