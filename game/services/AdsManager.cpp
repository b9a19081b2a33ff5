#include "game/services/AdsManager.h"

#include "engine/base/Clock.h"
#include "engine/base/Tween.h"
#include "engine/content/Content.h"
#include "engine/ui/Graphics.h"
#include "game/core/PluginProperties.h"
#include "game/core/RemoteConfig.h"

namespace {

constexpr float AdSeconds = 3;

class PelloramAdsManagerImpl final : public PelloramAdsManager {
 public:
  PelloramAdsManagerImpl(Content& content, Scene& scene, Clock& clock, Tweens& tweens, RemoteConfig& config,
                         PelloramPluginProperties& switches)
      : content_(content), scene_(scene), clock_(clock), tweens_(tweens), config_(config), switches_(switches) {}

  bool AreOff() const override { return config_.AdsDisabled() || switches_.AdsDisabled(); }
  bool RewardedIsLoaded() const override { return !AreOff() && !cover_; }
  float BannerHeight() const override { return 0; }

  void ShowRewarded(std::string_view, std::function<void(bool)> answer) override {
    if (AreOff()) return answer(true);
    if (cover_) return answer(false);
    answer_ = std::move(answer);
    cover_ = content_.Create({"screens/adCover"}, scene_);
    clock_.SetTimeScale(0);
    OnRewardedAdAvailabilityChangedEvent.Raise(false);
    Gauge& time = *cover_->GetInChildren<Gauge>();
    tweens_.Start(Tween(AdSeconds, [&time](float share) { time.SetAmount(1 - share); })
                      .Ease(Easing::Linear)
                      .Unscaled()
                      .OnComplete([this] { End(); })
                      .Of(time));
  }

 private:
  void End() {
    cover_->Destroy();
    cover_ = {};
    clock_.SetTimeScale(1);
    const std::function<void(bool)> answer = std::exchange(answer_, nullptr);
    answer(true);
    OnRewardedAdAvailabilityChangedEvent.Raise(true);
  }

  Content& content_;
  Scene& scene_;
  Clock& clock_;
  Tweens& tweens_;
  RemoteConfig& config_;
  PelloramPluginProperties& switches_;
  Ref<SceneObject> cover_;
  std::function<void(bool)> answer_;
};

}  // namespace

void BindPelloramAdsManager(Container& container) {
  container.Single<PelloramAdsManagerImpl>().As<PelloramAdsManager>();
}
