#include "platform/Attribution.h"

#include "engine/base/Log.h"

namespace {

class LocalAttribution final : public Attribution {
 public:
  void Start() override { LogInfo("Attribution: started"); }
  void SetUserId(std::string_view) override { LogInfo("Attribution: knows the player"); }
  void SetUninstallToken(std::string_view) override { LogInfo("Attribution: has a token for uninstalls"); }
  void LogAdRevenue(const AdImpressionData& impression) override {
    LogInfo("Attribution: an ad of {} paid {} dollars", impression.networkName, impression.revenue);
  }
};

}  // namespace

void BindAttribution(Container& container) {
  container.Single<LocalAttribution>().As<Attribution>();
}
