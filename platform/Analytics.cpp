#include "platform/Analytics.h"

namespace {

class SilentAnalytics final : public Analytics {
 public:
  void LogEvent(std::string_view, const Parameters&) override {}
  void SetUserProperty(std::string_view, std::string_view) override {}
  void SetOnceUserProperty(std::string_view, std::string_view) override {}
};

}  // namespace

void BindAnalytics(Container& container) {
  container.Single<SilentAnalytics>().As<Analytics>();
}
