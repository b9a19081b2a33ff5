#include "platform/AppServices.h"

namespace {

class LocalAppServices final : public AppServices {
 public:
  Answer<bool> Initialize(const std::string&) override { return Answer<bool>::Of(true); }
  Answer<DependencyStatus> CheckAndFixDependencies() override {
    return Answer<DependencyStatus>::Of(DependencyStatus::Available);
  }
  Answer<std::string> InstallationToken() override { return Answer<std::string>::Of("local"); }
  Answer<std::string> InstallationId() override { return Answer<std::string>::Of("local"); }
  Answer<std::string> AnalyticsInstanceId() override { return Answer<std::string>::Of("local"); }
};

}  // namespace

void BindAppServices(Container& container) {
  container.Single<LocalAppServices>().As<AppServices>();
}
