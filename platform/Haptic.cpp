#include "platform/Haptic.h"

namespace {

class StillHaptic final : public Haptic {
 public:
  void LightImpact() override {}
  void MediumImpact() override {}
  void Stop() override {}
};

}  // namespace

void BindHaptic(Container& container) {
  container.Single<StillHaptic>().As<Haptic>();
}
