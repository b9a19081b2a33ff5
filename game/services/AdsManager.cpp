#include "game/services/AdsManager.h"

#include <stdexcept>

#include "engine/base/Tween.h"
#include "engine/content/Content.h"
#include "engine/ui/Graphics.h"
#include "game/core/RemoteConfig.h"
#include "game/core/RoutineHosts.h"

void PelloramAdsManager::ShowRewardedForBoosters(std::function<void()> onReward, BoosterType type, bool isContinue) {
  const auto name = [type]() -> std::string {
    switch (type) {
      case BoosterType::InfiniteCapacity:
        return "CAPACITY";
      case BoosterType::Magnet:
        return "MAGNET";
      case BoosterType::MaxBlade:
        return "BLADE";
      case BoosterType::Drone:
        return "DRONE";
      case BoosterType::Sell:
        return "SALES";
      case BoosterType::MaxUpgrade:
        return "MAX_UPGRADE";
      case BoosterType::MaxSpeed:
        return "SPEED";
      case BoosterType::InfiniteFuel:
        return "FUEL";
      case BoosterType::MaxPower:
        return "POWER";
      case BoosterType::AllBoosters:
        return "ALL";
      case BoosterType::ArchPart:
      case BoosterType::PipePart:
        break;
    }
    throw std::out_of_range("boosterType");
  };
  ShowRewarded(name() + (isContinue ? "_BOOST_EXTEND" : "_BOOST_START"), std::move(onReward));
}

namespace {

constexpr float AdSeconds = 3;

class PelloramAdsManagerImpl final : public PelloramAdsManager {
 public:
  PelloramAdsManagerImpl(Content& content, Scene& scene, WaitingView& waiting, Tweens& tweens, RemoteConfig& config)
      : content_(content), scene_(scene), waiting_(waiting), tweens_(tweens), config_(config) {}

  bool RewardedIsLoaded() const override { return !isShown_; }
  float BannerHeight() const override { return 0; }

  void ShowRewarded(std::string_view, std::function<void()> onReward) override {
    if (config_.AdsDisabled()) return onReward();
    if (std::exchange(isShown_, true)) return;
    OnRewardedAdAvailabilityChangedEvent.Raise(false);
    waiting_.StartRoutine(Cover(std::move(onReward)));
  }

 private:
  Routine Cover(std::function<void()> onReward) {
    SceneObject& cover = content_.Create({"screens/adCover"}, scene_);
    Gauge& time = *cover.GetInChildren<Gauge>();
    tweens_.Start(Tween(AdSeconds, [&time](float share) { time.SetAmount(1 - share); }).Ease(Easing::Linear).Of(time));
    co_await Seconds(AdSeconds);
    cover.Destroy();
    isShown_ = false;
    OnRewardedAdAvailabilityChangedEvent.Raise(true);
    onReward();
  }

  Content& content_;
  Scene& scene_;
  WaitingView& waiting_;
  Tweens& tweens_;
  RemoteConfig& config_;
  bool isShown_ = false;
};

}  // namespace

void BindPelloramAdsManager(Container& container) {
  container.Single<PelloramAdsManagerImpl>().As<PelloramAdsManager>();
}
