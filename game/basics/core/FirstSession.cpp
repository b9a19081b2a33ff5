#include "game/basics/core/FirstSession.h"

#include "game/basics/core/StartProperties.h"

namespace {

class FirstSessionControllerImpl final : public FirstSessionController {
 public:
  /// Known from the start, whoever asks first.
  explicit FirstSessionControllerImpl(StartProperties& properties)
      : isFirstSession_(properties.FirstLaunchRemoteConfig()) {
    if (isFirstSession_) properties.FirstLaunchRemoteConfig.Set(false);
    if (!properties.StartGameDate.SecondsAgo()) properties.StartGameDate.SetNow();
  }
  bool IsFirstSession() const override { return isFirstSession_; }

 private:
  bool isFirstSession_;
};

}  // namespace

void BindFirstSessionController(Container& container) {
  container.Single<FirstSessionControllerImpl>().As<FirstSessionController>();
}
