#include "platform/AnalyticsServices.h"

namespace {

template <class Service>
class SilentService final : public Service {
 public:
  void LogEvent(std::string_view, const AnalyticsParameters&) override {}
  void SetUserProperty(std::string_view, const AnalyticsValue&) override {}
  void SetOnceUserProperty(std::string_view, const AnalyticsValue&) override {}
};

class SilentSocialService final : public SocialAnalyticsService {
 public:
  void ActivateApp() override {}
  void AchievedLevel(std::int64_t) override {}
};

}  // namespace

void BindAnalyticsServices(Container& container) {
  container.Single<SilentService<ProductAnalyticsService>>().As<ProductAnalyticsService>();
  container.Single<SilentService<AppAnalyticsService>>().As<AppAnalyticsService>();
  container.Single<SilentSocialService>().As<SocialAnalyticsService>();
}
