#include "game/basics/services/NetworkStatus.h"

#include "engine/scene/Device.h"
#include "game/basics/core/RoutineHosts.h"
#include "platform/LocalWorld.h"

namespace {

class NetworkStatusImpl final : public NetworkStatus, public Initializable {
 public:
  NetworkStatusImpl(Device& device, LocalWorld& world, SingletonRoutine& routines)
      : device_(device), world_(world), routines_(routines) {}

  void Initialize() override { routines_.SendRoutine(Poll()); }
  bool Available() const override {
    return world_.network == LocalWorld::Network::Device ? device_.IsOnline()
                                                         : world_.network == LocalWorld::Network::On;
  }

 private:
  Routine Poll() {
    for (bool before = false;; co_await Seconds(1)) {
      if (const bool now = Available(); now != std::exchange(before, now)) OnAvailabilityChanged.Raise(now);
    }
  }

  Device& device_;
  LocalWorld& world_;
  SingletonRoutine& routines_;
};

}  // namespace

void BindNetworkStatus(Container& container) {
  container.Single<NetworkStatusImpl>().As<NetworkStatus>();
}
