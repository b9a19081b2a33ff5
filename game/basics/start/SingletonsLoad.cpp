#include "game/basics/start/SingletonsLoad.h"

#include "engine/base/Log.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/basics/ui/Splash.h"

namespace {

class SingletonsLoadImpl final : public SingletonsLoad, public Initializable {
 public:
  SingletonsLoadImpl(SingletonRoutine& routines, Lazy<Splash> splash, AnalyticsIdFlow& analyticsId,
                     AttributionFlow& attribution, GDPRFlow& gdpr, ATTFlow& att, RemoteConfigFlow& remoteConfig,
                     AdSdkFlow& adSdk, NotificationsAuthorizationFlow& notifications)
      : routines_(routines), splash_(splash), flows_{&analyticsId,  &attribution, &gdpr,         &att,
                                                     &remoteConfig, &adSdk,       &notifications} {}

  bool Loaded() const override { return loaded_; }
  void Initialize() override { routines_.SendRoutine(Load()); }

 private:
  Routine Load() {
    splash_->Show();
    for (Flow* flow : flows_) {
      try {
        co_await flow->Proceed();
      } catch (const std::exception& error) {
        LogCaught("A step of the start", error);
      }
    }
    co_await NextFrame();  // whoever waits for the end has been initialized by then
    loaded_ = true;
    OnLoaded.Raise();
  }

  SingletonRoutine& routines_;
  Lazy<Splash> splash_;
  std::array<Flow*, 7> flows_;
  bool loaded_ = false;
};

}  // namespace

void BindSingletonsLoad(Container& container) {
  container.Single<SingletonsLoadImpl>().As<SingletonsLoad>();
}
